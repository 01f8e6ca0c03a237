import { formatMoney, roundTwoDecimals } from '@/core/formats'
import { counted, t } from '@/platform/texts'
import type { Ticket } from '@/store/client-tickets'

type Amount = number | string

/** How much is left: more than half, some, or nothing. */
export function creditState(credit: Amount, fullCredit: Amount) {
  const percent = (Number(credit) / Number(fullCredit)) * 100
  if (percent > 50) return 'good'
  return percent > 0 ? 'low' : 'empty'
}

/** How much credit one unit takes, such as a day or an entry. Where the ticket names no cost, it is 1. */
const unitOf = ({ cost }: Pick<Ticket, 'cost'>) => Number(cost) || 1

/** How many entries an amount of credit is worth. Half an entry counts as a whole one, also in a debt. */
export function entriesOf(ticket: Pick<Ticket, 'cost'>, amount: Amount) {
  const entries = Number(amount) / unitOf(ticket)
  return Math.sign(entries) * Math.round(Math.abs(entries)) + 0 // no "-0"
}

/** What is left of a pass or an amount, or owed, as the client's card shows it. */
export function leftText(ticket: Pick<Ticket, 'type' | 'cost' | 'credit'>) {
  const credit = Number(ticket.credit)
  const left = ticket.type === 'enters' ? entriesOf(ticket, credit) : formatMoney(credit)
  return [t(credit < 0 ? 'owing' : 'remaining'), left] as const
}

/** What is left or was there, as "6 entries", "30 days" or "40.00 credits". */
export const withUnit = (type: Ticket['type'], amount: Amount) =>
  type === 'credit'
    ? `${amount} ${t('ticket_types.of_credit')}`
    : counted(Number(amount), type === 'enters' ? 'entries' : 'days')

/** How many whole units can be taken from a ticket or put back, none of them beyond what it holds in full. */
export function mostToChange(ticket: Pick<Ticket, 'credit' | 'full_credit' | 'cost'>, direction: 'minus' | 'plus') {
  const { credit, full_credit } = ticket
  const amount = direction === 'minus' ? Number(credit) : Number(full_credit) - Number(credit)
  return Math.max(0, Math.floor(Number((amount / unitOf(ticket)).toFixed(6)))) // 0.3 / 0.1 is a little less than 3
}

/** How much credit there is in each unit that staff read and type. For a pass with entries, that unit is an entry. */
const typedUnit = (ticket: Pick<Ticket, 'type' | 'cost'>) => (ticket.type === 'enters' ? unitOf(ticket) : 1)

export const typedCredit = (ticket: Pick<Ticket, 'type' | 'cost' | 'credit'>) =>
  roundTwoDecimals(Number(ticket.credit) / typedUnit(ticket))

/** The credit that the service stores for what staff have typed. */
export const storedCredit = (ticket: Pick<Ticket, 'type' | 'cost'>, typed: Amount) =>
  roundTwoDecimals(Number(typed) * typedUnit(ticket))
