import { formatMoney } from '@/core/formats'
import { t, type TextKey } from '@/core/texts'
import type { Column } from '@/shell/records/columns'
import type { TicketTemplate } from '@/store/tickets'

type Columns = Column<TicketTemplate>[]

const what: Columns = [
  { key: 'name', text: 'title' },
  { key: 'type', text: 'type', value: ({ type }) => t(`ticket_types.${type}`) },
]
const cards: Columns = [{ key: 'card_payment', text: 'card_payment' }]
const rules: Columns = [{ key: 'rules', text: 'rules', value: () => null, sortable: false }]
const sync: Columns = [{ key: 'sync', text: 'synchronization', value: ({ dotypos_foreign_id }) => dotypos_foreign_id }]
const price: Columns = [
  {
    key: 'price',
    text: () => `${t('real_price')} (${t('vat_amount')})`,
    show: ({ price: amount, tax }) => `${formatMoney(amount)} (${tax ?? 0}%)`,
    holds: 'amount',
  },
]
const use: Columns = [
  { key: 'locker_group', text: 'lockers', value: (row) => row.locker_group?.name },
  {
    key: 'issued_tickets_count',
    text: () => t('issued_tickets_count_desc').replaceAll(' / ', '\u00a0/ '),
    value: (row) => row.issued_active,
    holds: 'amount',
  },
]

/** Where clients pay by card, that has a column, and the price stands further back. */
export const templateColumns = (takesCards: boolean): Columns =>
  takesCards ? [...what, ...cards, ...rules, ...sync, ...price, ...use] : [...what, ...rules, ...price, ...sync, ...use]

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
export const cardMark = ({ card_payment }: Pick<TicketTemplate, 'card_payment'>) =>
  cardMarks[card_payment ?? ''] ?? noCards
