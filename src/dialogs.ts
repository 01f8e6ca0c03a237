import { defineAsyncComponent, type Component } from 'vue'

/** The dialogs that several areas open over the bus, by the areas' own names. */
type DialogName =
  | 'AccountSwitchDialog'
  | 'StaffAccountChangeDialog'
  | 'ClientDialog'
  | 'ManualBeepDialog'
  | 'GlobalProductsDialog'
  | 'TicketSelectDialog'
  | 'SaunaSolariumSelectDialog'
  | 'MessageDialog'
  | 'ShowBeepDialog'
  | 'ReceiptPrintDialog'
  | 'OrderCardsDialog'
  | 'LockerChangeMenu'
  | 'DotypayPaymentStatus'
  | 'DotyposDotypayPaymentFinishedPrintApproval'
  | 'WordlinePaymentStatus'
  | 'WordlinePrintDialog'
  | 'EntrySpecialCardBottomSelect'
  | 'SerialApiWrapper'
  | 'UpBalanseaBackgroundWrapper'
  | 'NfcCardScanner'
  | 'PresentationCheckInWrapper'

/**
 * The frame mounts each of them once, right behind the first screen. An area adds its own line, as
 * `ClientDialog: defineAsyncComponent(() => import('./clients/ClientDialog.vue')),` and with it appear the buttons
 * that open the dialog, wherever they stand.
 */
export const dialogs: Partial<Record<DialogName, Component>> = {
  AccountSwitchDialog: defineAsyncComponent(() => import('./account/AccountSwitchDialog.vue')),
  StaffAccountChangeDialog: defineAsyncComponent(() => import('./account/StaffAccountChangeDialog.vue')),
  ClientDialog: defineAsyncComponent(() => import('./clients/ClientDialog.vue')),
  NfcCardScanner: defineAsyncComponent(() => import('./checkin/NfcCardScanner.vue')),
}

export const canOpen = (name: DialogName) => name in dialogs

type QuickMenuName = 'inGym' | 'lockers' | 'notes' | 'visitor' | 'multisport' | 'upBalansea' | 'doors'

/** What the quick menus of the navigation's rail hold. An entry is there as soon as its content is. */
export const quickMenus: Partial<Record<QuickMenuName, Component>> = {
  notes: defineAsyncComponent(() => import('./shell/NotesNavigationPartial.vue')),
}
