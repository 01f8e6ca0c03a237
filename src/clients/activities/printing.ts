/*
 * Turns timeline entries into a plain table for printing, with a date, a type and one line of
 * information for each. A table of functions, keyed by action, writes the two texts from the
 * entry's data. The rows are built separately from the printing itself, so they can be checked
 * without a printer. The texts are translated when the rows are built, in the language of that
 * moment.
 */
import dayjs from 'dayjs'
import { formatMoney, written } from '@/core/formats'
import { printTable } from '@/core/print'
import { t } from '@/platform/texts'
import type { ActivityData, ClientActivity } from '@/store/client-activities'
import { lockerGroupOf } from './activity'

type Texts = [type: string, information: string]
/**
 * Has no year. It serves both the rows and the time of printing in the heading.
 */
const SHORT = 'DD.MM. HH:mm'

/**
 * An online payment brings its own currency, unlike a debt, whose amount is formatted without one.
 */
const payment = ({ name, amount, currency }: ActivityData['online_payment:create']) =>
  written`${name} ${formatMoney(amount, currency)}`

/**
 * Each function receives the data of its own action, and the mapped type demands one for every
 * action in `ActivityData`. For a moved ticket, direction "from" reads "to client", because the
 * entry belongs to the client whom the ticket left.
 */
const texts: { [Action in keyof ActivityData]: (data: ActivityData[Action]) => Texts } = {
  // With a `pip_link` the entry counts as leaving, without one as coming in.
  pip: ({ pip_link, ticket }) => [t(pip_link ? 'beep_inouts.out' : 'beep_inouts.in'), ticket ?? ''],
  'ticket:charge': ({ template_name }) => [t('ticket_charge'), template_name],
  'ticket:change': ({ ticket_credit_from, ticket_credit_to, ticket_name }) => [
    t('credit_change'),
    written`${ticket_credit_from} -> ${ticket_credit_to} (${ticket_name})`,
  ],
  'ticket:expired': ({ ticket_name }) => [t('membership_expiration'), ticket_name],
  'ticket:paused': ({ activates_at, ticket_name }) => [
    t('membership_pause'),
    written`${t('paused_until')} ${activates_at} (${ticket_name})`,
  ],
  'ticket:activated': ({ ticket_name }) => [t('membership_activation'), ticket_name],
  'ticket:moved': ({ ticket_name, direction, client_name, ticket_credit }) => [
    written`${t('membership_was_moved')} (${ticket_name})`,
    written`${t(direction === 'from' ? 'to_client' : 'from_client')} ${client_name} (${t('ticket_types_count_text.credit')}: ${ticket_credit})`,
  ],
  'ticket:shared': ({ ticket_name, client_name }) => [t('ticket_share'), written`${ticket_name} (${client_name})`],
  'ticket:removed': ({ ticket_credit, ticket_name }) => [
    t('membership_removed'),
    written`${t('balance_before_disposal')}: ${ticket_credit} (${ticket_name})`,
  ],
  'card:change': ({ to }) => [t('card_change'), written`${t('new_card_chip_number')} (${to})`],
  arrear: ({ arrear }) => [t('arrear'), formatMoney(arrear)],
  'event:signup': ({ event_name }) => [t('event_signin'), event_name],
  'event:signout': ({ event_name }) => [t('event_signout'), event_name],
  'locker:change': (data) => [t('locker_change'), written`${lockerGroupOf(data)} (${data.from} -> ${data.to})`],
  // Counts the lines of the sale, not the pieces: two waters and a towel give 2. A missing list
  // gives 0.
  products: ({ products }) => [t('sale'), `${t('products')} (${products?.length ?? 0})`],
  'reservation:create': ({ reservable_name }) => [t('reservation_created'), reservable_name],
  'reservation:change': ({ reservable_name }) => [t('reservation_changed'), reservable_name],
  'reservation:cancel': ({ reservable_name }) => [`${t('reservation')} ${t('was_canceled')}`, reservable_name],
  'online_payment:create': (data) => [t('online_payment'), payment(data)],
  'online_payment:refund': (data) => [t('online_payment_refund'), payment(data)],
}

/** Kinds that came with a newer service are left out. */
export const printedRows = (activities: ClientActivity[]) =>
  activities
    .filter(({ action }) => action in texts)
    .map(({ action, data, created_at }) => {
      // TypeScript can't tell that `action` and `data` still belong together, hence the cast. The
      // filter above must run first, since an unknown action would have no function to call.
      const [type, information] = (texts[action] as (data: object) => Texts)(data)
      // For example, "2026-12-20T17:05:00" becomes "20.12. 17:05".
      return { date: dayjs(created_at).format(SHORT), type, information }
    })

/**
 * The first item of each column names a field of the rows, so the two have to change together.
 */
export const printActivities = (activities: ClientActivity[], clientName: string) =>
  printTable({
    rows: printedRows(activities),
    columns: [
      ['date', t('date')],
      ['type', t('type')],
      ['information', t('information')],
    ],
    heading: [`${t('activity')} - ${clientName} (${dayjs().format(SHORT)})`, t('simplified_view')],
  })
