/*
 * Builds the navigation as a computed list of sections with entries and groups, chosen by the
 * account's permissions, the switches, the width of the display and whether the service is down.
 * `entry` makes one link, and `when` turns a condition into items to spread, or into none, so that
 * a screen that may not be shown never gets into the list. `isGroup` and `isCurrent` help to read
 * the result: one tells a group from a link, the other compares an entry with the current path.
 */
import { computed } from 'vue'
import type { RouteLocationNormalizedLoaded } from 'vue-router'
import { useDisplay } from 'vuetify'
import { communityName } from '@/core/options'
import { isServiceDown } from '@/core/outage'
import { usePermissions } from '@/core/permissions'
import { useSwitches } from '@/core/switches'
import { bridge } from '@/platform/bridge'
import { t } from '@/platform/texts'

/** What stands at the end of an entry: a button for a new client, quick menus, a count, a warning. */
export type Extra = 'client' | 'calendars' | 'reservables' | 'critical' | 'outage'

/** One screen in the navigation. */
export interface Entry {
  text: string
  to: string
  icon: string
  /** Stays marked on the pages below it, such as a client's. */
  hasPagesBelow?: boolean
  /**
   * The entry keeps its place in the list. Reservations use this while the account can't show any
   * of the reservables.
   */
  disabled?: boolean
  extra?: Extra
}

/**
 * Entries under a common heading. A group has no address of its own, so `isCurrent` can be asked
 * only about its entries.
 */
export interface Group {
  text: string
  icon: string
  entries: Entry[]
}

/**
 * With no `items` the whole section is left out, its title included.
 */
export interface Section {
  title?: string
  items: (Entry | Group)[]
}

/**
 * The field `entries` alone tells the two apart, so an `Entry` must not get a field of that name.
 */
export const isGroup = (item: Entry | Group): item is Group => 'entries' in item

/**
 * The slash after `to` keeps similar addresses apart: the entry of `/gym/clients` is current on
 * `/gym/clients/57`, but would not be on `/gym/clients-old`.
 */
export const isCurrent = ({ to, hasPagesBelow }: Entry, { path }: Pick<RouteLocationNormalizedLoaded, 'path'>) =>
  path === to || (hasPagesBelow === true && path.startsWith(`${to}/`))

/**
 * `more` is spread last, so a `text`, `to` or `icon` in it would replace the one given before.
 */
const entry = (text: string, to: string, icon: string, more: Partial<Entry> = {}): Entry => ({
  text,
  to,
  icon,
  ...more,
})
/**
 * The items are arguments, so they are built even if `shown` is false, and then dropped. Building
 * them must therefore not fail or change anything when the condition doesn't hold:
 * `canReserve.value`, for example, is read with reservables switched off, too.
 */
const when = <Item>(shown: boolean, ...items: Item[]): Item[] => (shown ? items : [])

/** Every screen that the signed-in account may open, section by section. */
export function useSections(reservables: () => object[]) {
  const switches = useSwitches()
  const permissions = usePermissions()
  // `useDisplay` injects what Vuetify provides, so `useSections` has to be called in a component's
  // setup, and this line can't move into the computed below.
  const { mdAndUp } = useDisplay()

  /** Separate, so that the menu is built again only if this changes, not whenever the list of reservables does. */
  const canReserve = computed(() => permissions.canShowReservables(reservables()))

  return computed<Section[]>(() => {
    // Taken apart inside the computed, so that each run reads the present values; outside of it
    // they would stay as they were at setup. `may` is called without its object, so it must not
    // depend on `this`.
    const { isOwner, isOwnerOrHasPermissionTo: may } = permissions
    const { enableWarehouse, enableEvents, enableReservables, enableEmployees, enableRewards } = switches
    const hasStats = may('can_see_graphs_and_stats', ['can_not_see_graphs_and_stats'])

    // Conditions add up where `when` is nested. With the warehouse on, an account that may only
    // see products gets the items and the sales, which need nothing but the switch. Suppliers and
    // supplies need the switch, the right to manipulate stock and an owner. With the switch off,
    // the section has no items at all.
    const sections: Section[] = [
      {
        items: [
          entry(t('overview'), '/', 'mdi-view-dashboard'),
          entry(t('clients'), '/gym/clients', 'mdi-account-group', { hasPagesBelow: true, extra: 'client' }),
          entry(t('breadcrumbs.tickets'), '/gym/tickets', 'mdi-cards'),
          ...when(
            may('can_manipulate_employees'),
            entry(t('breadcrumbs.employees'), '/gym/employees', 'mdi-account-cog'),
          ),
        ],
      },
      {
        title: t('reservation_system'),
        items: [
          ...when(enableEvents, entry(t('events'), '/gym/events', 'mdi-calendar-check', { extra: 'calendars' })),
          ...when(
            enableReservables,
            entry(t('reservations'), '/gym/reservations', 'mdi-calendar-month', {
              disabled: !canReserve.value,
              extra: 'reservables',
            }),
          ),
        ],
      },
      {
        title: t('warehousing'),
        items: when<Entry | Group>(
          enableWarehouse,
          ...when(
            may('can_see_products'),
            entry(t('items'), '/gym/warehouse/products', 'mdi-pound', { extra: 'critical' }),
          ),
          ...when(
            may('can_manipulate_cash_register'),
            entry(t('cash_register'), '/gym/warehouse/cash-register', 'mdi-cash-register'),
          ),
          entry(t('sales'), '/gym/stats/sales', 'mdi-sale'),
          ...when(may('can_manipulate_stock'), {
            text: t('warehouse'),
            icon: 'mdi-warehouse',
            entries: [
              entry(t('breadcrumbs.receipt-cards'), '/gym/warehouse/receipt-cards', 'mdi-swap-vertical'),
              entry(t('stocktakings'), '/gym/warehouse/stocktakings', 'mdi-database-cog'),
              ...when(
                isOwner,
                entry(t('suppliers'), '/gym/warehouse/suppliers', 'mdi-truck'),
                entry(t('supplies'), '/gym/warehouse/supplies', 'mdi-layers', { hasPagesBelow: true }),
              ),
            ],
          }),
        ),
      },
      {
        title: t('stats'),
        items: when<Entry | Group>(hasStats, entry(t('graphical'), '/gym/stats/charts', 'mdi-chart-arc'), {
          text: t('advanced'),
          icon: 'mdi-chart-areaspline',
          entries: [
            entry(t('on_these_days'), '/gym/stats/on-these-days', 'mdi-calendar-clock'),
            entry(t('log'), '/gym/stats/log', 'mdi-timeline-clock-outline'),
          ],
        }),
      },
      {
        title: t('administration'),
        items: when(isOwner, {
          text: t('settings'),
          icon: 'mdi-cog',
          entries: [
            entry(t('ingym_types.gym'), '/gym/administration/settings', 'mdi-office-building-cog'),
            entry(t('modules'), '/gym/administration/modules', 'mdi-transit-connection-variant'),
            ...when(enableRewards, entry(t('rewards'), '/gym/administration/rewards', 'mdi-gift-outline')),
            ...when(enableEmployees, entry(t('categories'), '/gym/administration/categories', 'mdi-tag')),
            entry(t('breadcrumbs.integrations'), '/gym/administration/integrations', 'mdi-connection'),
          ],
        }),
      },
      {
        items: [
          ...when(
            switches.enableShareDocuments && may('can_add_and_share_documents'),
            entry(t('shared_documents'), '/gym/administration/shared-documents', 'mdi-file-replace-outline', below),
          ),
          ...when(!bridge.isNativePlatform, entry(t('apps'), '/gym/administration/apps', 'mdi-apps', below)),
          ...when(
            switches.enableKavoroSocial && mdAndUp.value,
            entry(communityName, '/social', 'mdi-transit-connection-variant'),
          ),
          ...when(
            isOwner && (switches.enableStripePayments || switches.enableComgatePayments),
            entry(
              t('breadcrumbs.payment_gateway'),
              '/gym/administration/online-payments',
              'mdi-contactless-payment',
              below,
            ),
          ),
        ],
      },
      {
        title: t('offline_backup'),
        items: when(isServiceDown(), entry(t('offline_backup'), '/offline-backup', 'mdi-sync', { extra: 'outage' })),
      },
    ]
    // Conditions stand at the items, not at the sections, so a title can be left with nothing
    // under it, such as the offline backup while the service runs.
    return sections.filter(({ items }) => items.length)
  })
}

/**
 * Declared below its use, which works because it is read only when the computed runs, after the
 * module has been loaded. The entries share this object, but `entry` copies its field into each.
 */
const below = { hasPagesBelow: true }
