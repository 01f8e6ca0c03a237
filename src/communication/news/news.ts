/*
 * Builds the list of news as plain data: dates, and keys of texts that are looked up elsewhere.
 * Most entries come from `news`, which derives the keys of the title and the bullets from one name
 * and a count. Entries that need another order, a link or a line between two lists put their parts
 * together from `numbered`, `range`, `extend` and `key`.
 */
import type { TextKey } from '@/platform/texts'

/** A text, a quoted text, a link with a text, or a web address. */
export type Piece = TextKey | { quoted: TextKey } | { text: TextKey; to: string; isBold?: true } | { address: string }
/** A bulleted list, or a line of text between two lists. */
export type Part = Piece[][] | { line: TextKey; isBold?: true }

/**
 * In entries made by `news`, the fields in `more` are spread last and replace the generated ones.
 * When `more` has `parts`, the count has no effect: `variable_events` shows its bullets in the
 * order 1, 2, 4, 3, 5.
 */
export interface News {
  /** Shown as it is, whatever date format the gym has. */
  date: string
  /**
   * Also the stem of the bullets' keys in entries made by `news`: the title
   * `news_node.stocktaking` goes with `news_node.stocktaking_1` and so on.
   */
  title: TextKey
  /** The title ends with the stores that have the phone app. */
  namesStores?: true
  /**
   * Shown parts keep this order. In a list, each inner array is one bullet, and its pieces follow
   * one another, so a link added by `extend` comes after the bullet's text.
   */
  parts: Part[]
}

/**
 * Cuts the prefix off the keys under `news_node` and drops all other keys. So `news` accepts only
 * names that have a title text, and a misspelt name doesn't compile.
 */
type Name<Key> = Key extends `news_node.${infer Rest}` ? Rest : never
/**
 * The cast is needed because the name is put together at run time. It also means that a number
 * without a text compiles; the test of this list finds such keys.
 */
const key = (name: string | number) => `news_node.${name}` as TextKey
/**
 * Makes one bullet with a single piece for each number, in the order given: `automatic_exports`
 * with [1, 2] becomes [[`news_node.automatic_exports_1`], [`news_node.automatic_exports_2`]].
 */
const numbered = (name: string, numbers: number[]) => numbers.map((number): Piece[] => [key(`${name}_${number}`)])
/**
 * Both ends are included: 15 to 23 gives nine numbers. A last number just below the first gives an
 * empty list.
 */
const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index)

/** Adds pieces to the end of one bullet. */
const extend = (bullets: Piece[][], number: number, ...pieces: Piece[]) =>
  bullets.map((bullet, index) => (index === number - 1 ? [...bullet, ...pieces] : bullet))

/** Most news have a title and numbered bullets. */
const news = (date: string, name: Name<TextKey>, count: number, more: Partial<News> = {}): News => ({
  date,
  title: key(name),
  parts: [numbered(name, range(1, count))],
  ...more,
})

/**
 * Vite fills these in when the client is built. They are the web addresses that the entry with
 * `namesStores` adds to its third and fourth bullets, so they have to be set for those links to
 * lead anywhere.
 */
const { VITE_MEMBERS_APP_GOOGLE_PLAY, VITE_MEMBERS_APP_APP_STORE } = import.meta.env

/** What has changed in the client, the newest first. Raise `systemNewsCount` with each. */
export const allNews: News[] = [
  news('24.9.2024', 'memberships_payments_and_tickets', 3),
  news('28.8.2024', 'variable_events', 5, { parts: [numbered('variable_events', [1, 2, 4, 3, 5])] }),
  news('9.8.2024', 'general_updates_9_8_24', 6),
  news('12.6.2024', 'payments_photos', 6),
  news('28.5.2024', 'manager_app', 5),
  news('4.4.2024', 'payment_gateway_and_invoices', 5),
  news('5.3.2024', 'march_2024_updates', 5),
  news('7.2.2024', 'early_2024_updates', 6),
  news('10.1.2024', 'event_reminders', 5),
  news('21.12.2023', 'stocktaking', 4),
  news('15.11.2023', 'kavoro_social', 13),
  news('25.10.2023', 'door_access_qr_readers', 4),
  {
    date: '5.10.2023',
    title: 'ticket_charging_sales_and_cash_registers',
    parts: [
      [
        ['ticket_charging_sales_and_cash_registers_1'],
        ['ticket_charging_sales_and_cash_registers_2'],
        ['ticket_charging_sales_and_cash_registers_3'],
      ],
    ],
  },
  news('14.9.2023', 'reservation_one_to_one', 3),
  news('6.9.2023', 'passage_mode_handling', 1),
  news('23.8.2023', 'communication_csv_and_events', 3),
  news('2.8.2023', 'warehouse_products_updates', 4),
  news('13.7.2023', 'reservation_times_updates', 2),
  {
    date: '21.6.2023',
    title: 'automatic_exports',
    parts: [
      extend(numbered('automatic_exports', [1, 2]), 1, {
        text: 'automatic_exports',
        to: '/gym/administration/settings?navigation=automatic-exports',
      }),
    ],
  },
  news('30.5.2023', 'reservation_calendars_mobile_updates', 5),
  news('7.5.2023', 'category_discounts_and_multiple_locks', 3),
  news('21.4.2023', 'payment_methods_and_event_auto_present', 2),
  news('11.4.2023', 'connected_products_locker_receipts', 4),
  news('3.4.2023', 'client_public_profiles', 3),
  news('11.3.2023', 'push_mobile_app', 5),
  news('31.1.2023', 'dotypay_connection', 2),
  { date: '11.1.2023', title: 'reservation_system', parts: [numbered('reservation_system_6_1', range(1, 5))] },
  news('22.11.2022', 'kavoro_orders', 5),
  news('10.11.2022', 'reservation_changes_and_dark_mode', 5),
  news('12.10.2022', 'multisport_connection_and_documentation', 3),
  news('7.10.2022', 'invoicing_information', 1),
  news('28.9.2022', 'new_reservation_system_version', 5),
  news('13.9.2022', 'client_filtering', 1),
  news('30.7.2022', 'system_failure_prevention', 5, {
    parts: [
      extend(numbered('system_failure_prevention', range(1, 5)), 5, {
        text: 'offline_backup',
        to: '/offline-backup',
        isBold: true,
      }),
    ],
  }),
  news('6.7.2022', 'optimizations_opened_bills', 4),
  news('5.6.2022', 'period_membership_changes', 3, {
    parts: [
      [
        [
          key('period_membership_changes_1'),
          { quoted: 'credit_according_to_the_current_month' },
          key('period_membership_changes_2'),
        ],
        ...numbered('period_membership_changes', [3, 4]),
      ],
      { line: key('period_membership_changes_5'), isBold: true },
    ],
  }),
  news('27.5.2022', 'modules_switch', 1),
  news('13.5.2022', 'kavoro_app_for_clients', 4, {
    namesStores: true,
    parts: [
      extend(extend(numbered('kavoro_app_for_clients', range(1, 4)), 3, { address: VITE_MEMBERS_APP_GOOGLE_PLAY }), 4, {
        address: VITE_MEMBERS_APP_APP_STORE,
      }),
    ],
  }),
  news('5.5.2022', 'documentation_membership_pause', 3),
  news('13.4.2022', 'stats_export_settings', 4),
  news('8.4.2022', 'client_discounts_foreign_client_registration', 5),
  news('1.4.2022', 'stats_client_updates', 3),
  news('28.3.2022', 'access_system', 6),
  news('23.3.2022', 'events_lockers_log', 4),
  news('17.3.2022', 'general_updates_17_3', 6, {
    parts: [extend(numbered('general_updates_17_3', range(1, 6)), 3, { text: 'user_accounts', to: '/gym/employees' })],
  }),
  news('18.2.2022', 'smart_locks', 5),
  news('14.2.2022', 'enable_gym_franchise', 4),
  news('1.2.2022', 'migration_overview', 22, {
    parts: [
      { line: key('migration_overview_desc') },
      numbered('migration_overview', range(1, 13)),
      { line: key('migration_overview_14') },
      numbered('migration_overview', range(15, 23)),
    ],
  }),
]
