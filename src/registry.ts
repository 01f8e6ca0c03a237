/*
 * Makes components usable in templates by name while their code is fetched only on first use.
 * Registration walks through the table of names and gives Vue an asynchronous component for each;
 * when one is first rendered, its path is split into a folder and a file, the folder's script is
 * imported, and the component is picked from that script's default export. An entry therefore
 * works only if the folder itself has a `components.ts` that lists the file under its relative
 * path. The table and those scripts have to be changed together.
 */
import { defineAsyncComponent, type App, type Component } from 'vue'

/** A folder's components come in one script: with one for each, every screen would have to fetch dozens more. */
const folders = import.meta.glob<Record<string, Component>>('./**/components.ts', { import: 'default' })

/** What any template may use without importing it: its name there, and the file. */
export const components = {
  ChartsBarChart: 'shell/charts/BarChart.vue',
  ChartsDoughnutChart: 'shell/charts/DoughnutChart.vue',
  ChartsLineChart: 'shell/charts/LineChart.vue',
  ChartsPolarChart: 'shell/charts/PolarChart.vue',
  ChartsRadarChart: 'shell/charts/RadarChart.vue',
  ChartsStatsClientAttendanceInPeriod: 'clients/ClientAttendanceInPeriod.vue',
  ChartsStatsEventAttendanceDoughnutChart: 'clients/EventAttendanceDoughnutChart.vue',
  ChartsStatsEventsAttendanceBarChart: 'clients/EventsAttendanceBarChart.vue',
  ChartsStatsEventsOccupationDoughnutChart: 'shell/charts/DoughnutChart.vue',
  ChartsStatsProductsSoldClientBarChart: 'clients/ProductsSoldClientBarChart.vue',
  ChartsStyleSparkline: 'shell/charts/StyleSparkline.vue',
  DialogsAccountSwitchDialog: 'account/AccountSwitchDialog.vue',
  DialogsApproveDialog: 'shell/widgets/ApproveDialog.vue',
  DialogsClientsChangeCardDialog: 'clients/ChangeCardDialog.vue',
  DialogsClientsClientDialog: 'clients/ClientDialog.vue',
  DialogsDeleteDialog: 'shell/widgets/DeleteDialog.vue',
  DialogsGymOrdersCompanyWithAddressDialog: 'clients/CompanyWithAddressDialog.vue',
  DialogsLogoutDialog: 'shell/LogoutDialog.vue',
  DialogsMiscLoadBarcodeCardWrapper: 'checkin/LoadBarcodeCardWrapper.vue',
  DialogsScanDialog: 'checkin/ScanDialog.vue',
  DialogsStaffAccountChangeDialog: 'account/StaffAccountChangeDialog.vue',
  MiscPulseLoader: 'shell/widgets/PulseLoader.vue',
  MiscVaweLengthLoader: 'shell/widgets/VaweLengthLoader.vue',
  NavigationAdminTopNavigation: 'shell/TopNavigation.vue',
  NavigationBreadcrumbWrapper: 'shell/BreadcrumbWrapper.vue',
  NavigationOwnerMainNavigation: 'shell/MobileNavigation.vue',
  NavigationOwnerMiniOwnerNavigationDrawer: 'shell/MiniOwnerNavigationDrawer.vue',
  NavigationOwnerProfileNavigationMenu: 'shell/ProfileNavigationMenu.vue',
  NavigationOwnerSideOwnerNavigation: 'shell/SideOwnerNavigation.vue',
  NavigationOwnerSubNavigation: 'shell/SubNavigation.vue',
  NavigationOwnerTopNavigation: 'shell/TopNavigation.vue',
  NavigationPartialsClientArrearsPartial: 'clients/ClientArrearPartial.vue',
  NavigationPartialsClientNotesPartial: 'clients/ClientNotesPartial.vue',
  NavigationPartialsMainFabWrapper: 'shell/MainFabWrapper.vue',
  NavigationPartialsNotesNavigationPartial: 'shell/NotesNavigationPartial.vue',
  NavigationPartialsNotificationsWrapper: 'shell/NotificationsWrapper.vue',
  PartialsActivitySwitcher: 'clients/activities/ActivitySwitcher.vue',
  PartialsAddressPartial: 'clients/AddressPartial.vue',
  PartialsAnimatedLogoFull: 'shell/AnimatedLogoFull.vue',
  PartialsAppFooterStatus: 'shell/AppFooterStatus.vue',
  PartialsAppUpdate: 'shell/AppUpdate.vue',
  PartialsApplication: 'shell/ApplicationChrome.vue',
  PartialsApplicationUnavailableHandler: 'shell/ApplicationUnavailableHandler.vue',
  PartialsAttachmentDroppableElement: 'shell/widgets/AttachmentDroppableElement.vue',
  PartialsBeepNfcCardScanner: 'checkin/NfcCardScanner.vue',
  PartialsCardPdfWrapper: 'shell/widgets/CardPdfWrapper.vue',
  PartialsClientsActivitiesArrearActivity: 'clients/activities/ArrearActivity.vue',
  PartialsClientsActivitiesBeepActivity: 'clients/activities/BeepActivity.vue',
  PartialsClientsActivitiesCardChangeActivity: 'clients/activities/CardChangeActivity.vue',
  PartialsClientsActivitiesEventSignoutActivity: 'clients/activities/EventSignoutActivity.vue',
  PartialsClientsActivitiesEventSignupActivity: 'clients/activities/EventSignupActivity.vue',
  PartialsClientsActivitiesLockerChangeActivity: 'clients/activities/LockerChangeActivity.vue',
  PartialsClientsActivitiesOnlinePaymentCreateActivity: 'clients/activities/OnlinePaymentCreateActivity.vue',
  PartialsClientsActivitiesOnlinePaymentRefundActivity: 'clients/activities/OnlinePaymentRefundActivity.vue',
  PartialsClientsActivitiesProductsActivity: 'clients/activities/ProductsActivity.vue',
  PartialsClientsActivitiesReservationCancelActivity: 'clients/activities/ReservationCancelActivity.vue',
  PartialsClientsActivitiesReservationCreateActivity: 'clients/activities/ReservationCreateActivity.vue',
  PartialsClientsActivitiesTicketActivatedActivity: 'clients/activities/TicketActivatedActivity.vue',
  PartialsClientsActivitiesTicketChangeActivity: 'clients/activities/TicketChangeActivity.vue',
  PartialsClientsActivitiesTicketChargeActivity: 'clients/activities/TicketChargeActivity.vue',
  PartialsClientsActivitiesTicketExpiredActivity: 'clients/activities/TicketExpiredActivity.vue',
  PartialsClientsActivitiesTicketMovedActivity: 'clients/activities/TicketMovedActivity.vue',
  PartialsClientsActivitiesTicketPausedActivity: 'clients/activities/TicketPausedActivity.vue',
  PartialsClientsActivitiesTicketRemovedActivity: 'clients/activities/TicketRemovedActivity.vue',
  PartialsClientsActivitiesTicketSharedActivity: 'clients/activities/TicketSharedActivity.vue',
  PartialsClientsCardLoader: 'clients/CardLoader.vue',
  PartialsClientsCategoriesWrapper: 'clients/CategoriesWrapper.ts',
  PartialsClientsClientActivitiesCard: 'clients/ClientActivitiesCard.vue',
  PartialsClientsClientSearch: 'clients/ClientSearch.vue',
  PartialsClientsLiveTimelineBeepRecords: 'clients/LiveTimelineBeepRecords.vue',
  PartialsClientsSellableConnectableDiscountCard: 'clients/SellableConnectableDiscountCard.vue',
  PartialsClientsTicketsChargeSelect: 'clients/TicketsChargeSelect.vue',
  PartialsCopyTextHelper: 'shell/widgets/CopyTextHelper.vue',
  PartialsDatePrettyfierComponent: 'stats/DatePrettyfierComponent.vue',
  PartialsDocsHelper: 'shell/DocsHelper.vue',
  PartialsGettingStartedHandler: 'shell/GettingStartedHandler.vue',
  PartialsHelpSection: 'shell/HelpSection.vue',
  PartialsLanguageSwitch: 'shell/LanguageSwitch.vue',
  PartialsMiscBiometricAuthEnableBottomNavigation: 'account/BiometricAuthEnableBottomNavigation.vue',
  PartialsMiscRateUsWrapper: 'shell/RateUsWrapper.vue',
  PartialsNavigationDoNotKnowWhatToDoHelper: 'shell/DoNotKnowWhatToDoHelper.vue',
  PartialsNavigationSwipeToRefresh: 'shell/SwipeToRefresh.vue',
  PartialsNoResultsWrapper: 'shell/widgets/NoResultsWrapper.vue',
  PartialsPageTitleNavigation: 'shell/PageTitleNavigation.vue',
  PartialsPictureAvatar: 'account/PictureAvatar.vue',
  PartialsSnackbar: 'shell/Snackbar.vue',
  PartialsStoresNowOnAppStoreBadge: 'shell/NowOnAppStoreBadge.vue',
  PartialsStoresNowOnGooglePlayBadge: 'shell/NowOnGooglePlayBadge.vue',
  PartialsStreamQrcodeReader: 'checkin/StreamQrcodeReader.vue',
  PartialsWebsocketsNotConnectedWarning: 'shell/WebsocketsNotConnectedWarning.vue',
}

/**
 * Finds the component for a path from the table. For 'shell/charts/BarChart.vue' it imports
 * './shell/charts/components.ts' and takes the entry './BarChart.vue' from it. Loading another
 * chart later runs the import again, but the module system hands back the module it already has,
 * so the folder isn't evaluated twice.
 */
async function load(file: string) {
  // The last slash separates folder and file, since folders can be nested:
  // 'clients/activities/BeepActivity.vue' belongs to the script in 'clients/activities', not to
  // the one in 'clients'. In 'shell/charts/BarChart.vue' the slash is at index 12. A path without
  // a slash would give -1 and cut the name wrongly, so a file directly in `src` can't be listed.
  const end = file.lastIndexOf('/')
  // The glob's keys are relative to this module and start with './', so the key must be built in
  // exactly that form. Its values are functions, and calling one starts the import. The `!` only
  // quiets the type checker: for a folder without a `components.ts` the call throws, which rejects
  // the promise of `load`.
  const folder = await folders[`./${file.slice(0, end)}/components.ts`]!()
  // The slice keeps the slash, so '/BarChart.vue' becomes './BarChart.vue'. The extension is part
  // of the key too, which matters for 'clients/CategoriesWrapper.ts'. If the folder's script
  // doesn't list the file, the result is undefined and no error is thrown here.
  return folder[`.${file.slice(end)}`]!
}

/** Each goes by its own name, and by the same with "Lazy" before it. */
export function registerComponents(app: App) {
  // It must run before the app renders a template that uses one of these names, because Vue looks
  // names up while rendering. No folder is fetched in this loop.
  for (const [name, file] of Object.entries(components)) {
    // Vue calls the loader when the component is first rendered and keeps the result for later
    // uses. Two names may share a file, as `NavigationAdminTopNavigation` and
    // `NavigationOwnerTopNavigation` do: each gets its own wrapper, but both end up with the same
    // component from the folder's script.
    const component = defineAsyncComponent(() => load(file))
    // `app.component` returns the app when it registers something, which allows the chain. Both
    // names get the same wrapper, so `PartialsSnackbar` and `LazyPartialsSnackbar` load in the
    // same way and share one result.
    app.component(name, component).component(`Lazy${name}`, component)
  }
}
