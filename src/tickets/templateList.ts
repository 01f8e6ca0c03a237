/*
 * Describes the columns for a list of membership templates, and the mark that shows how one can be
 * paid by card. The columns stand in small groups, so that `templateColumns` can arrange the same
 * definitions in two orders. `cardMark` works apart from them and needs nothing but the payment
 * setting of a template.
 */
import { formatMoney } from '@/core/formats'
import { t, type TextKey } from '@/platform/texts'
import type { Column } from '@/shell/records/columns'
import type { TicketTemplate } from '@/store/tickets'

type Columns = Column<TicketTemplate>[]

const basics: Columns = [
  { key: 'name', text: 'title' },
  { key: 'type', text: 'type', value: ({ type }) => t(`ticket_types.${type}`) },
]
const cards: Columns = [{ key: 'card_payment', text: 'card_payment' }]
const rules: Columns = [{ key: 'rules', text: 'rules', value: () => null, sortable: false }]
/**
 * The key is no field that is read here; the value comes from the template's foreign id.
 */
const sync: Columns = [{ key: 'sync', text: 'synchronization', value: ({ dotypos_foreign_id }) => dotypos_foreign_id }]
const price: Columns = [
  {
    key: 'price',
    text: () => `${t('real_price')} (${t('vat_amount')})`,
    // A template without a tax is shown with 0%.
    show: ({ price: amount, tax }) => `${formatMoney(amount)} (${tax ?? 0}%)`,
    holds: 'amount',
  },
]
const usage: Columns = [
  { key: 'locker_group', text: 'lockers', value: (row) => row.locker_group?.name },
  {
    key: 'issued_tickets_count',
    // Ties each slash to the word before it, so that a narrow heading wraps after a slash and not
    // in front of it.
    text: () => t('issued_tickets_count_desc').replaceAll(' / ', '\u00a0/ '),
    // Shows `issued_active`, although the key names another count.
    value: (row) => row.issued_active,
    holds: 'amount',
  },
]

/** A gym that takes online payments has a column for them. The price then stands further to the right. */
export const templateColumns = (takesCards: boolean): Columns =>
  takesCards
    ? [...basics, ...cards, ...rules, ...sync, ...price, ...usage]
    : [...basics, ...rules, ...price, ...sync, ...usage]

/**
 * `text` is the key of a translation, not the words themselves.
 */
interface Mark {
  icon: string
  color?: string
  text: TextKey
}

/** How clients may pay for a membership by card. */
const cardMarks: Record<string, Mark> = {
  allowed: { icon: 'mdi-check', color: 'text-success', text: 'allowed' },
  allowed_only_for_blank_account: { icon: 'mdi-check', text: 'allowed_only_for_blank_account' },
  allowed_only_charged_once: { icon: 'mdi-check', color: 'text-warning', text: 'allowed_only_charged_once' },
  allowed_self_charge: { icon: 'mdi-check-all', text: 'allowed_with_direct_charge' },
}
const noCards: Mark = { icon: 'mdi-close', color: 'text-error', text: 'disabled' }
/**
 * A setting without an entry in `cardMarks`, null included, is shown as disabled.
 */
export const cardMark = ({ card_payment }: Pick<TicketTemplate, 'card_payment'>) =>
  cardMarks[card_payment ?? ''] ?? noCards
