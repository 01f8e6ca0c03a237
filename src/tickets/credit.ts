import { Refusal } from '@/core/failures'
import { roundTwoDecimals } from '@/core/formats'
import { counted, t } from '@/core/texts'
import type { Ticket } from '@/store/client-tickets'

type Amount = number | string

/** How much is left: more than half, some, or nothing. */
export function creditState(credit: Amount, fullCredit: Amount) {
  const percent = (Number(credit) / Number(fullCredit)) * 100
  if (percent > 50) return 'good'
  return percent > 0 ? 'low' : 'empty'
}

/** What one unit takes of the credit: a day, an entry. A ticket without a cost counts its credit itself. */
const unitOf = ({ cost }: Pick<Ticket, 'cost'>) => Number(cost) || 1

/** An amount of a ticket's credit as entries; halves count as whole ones, also of a debt. */
export function entriesOf(ticket: Pick<Ticket, 'cost'>, amount: Amount) {
  const entries = Number(amount) / unitOf(ticket)
  return Math.sign(entries) * Math.round(Math.abs(entries)) + 0 // no "-0"
}

/** What is left or was there, as "6 entries", "30 days" or "40.00 credits". */
export const withUnit = (type: Ticket['type'], amount: Amount) =>
  type === 'credit'
    ? `${amount} ${t('ticket_types.of_credit')}`
    : counted(Number(amount), type === 'enters' ? 'entries' : 'days')

/** How many whole units can be taken from a ticket or put back, none of them beyond what it holds in full. */
export function unitsToChange(ticket: Pick<Ticket, 'credit' | 'full_credit' | 'cost'>, direction: 'minus' | 'plus') {
  const { credit, full_credit } = ticket
  const amount = direction === 'minus' ? Number(credit) : Number(full_credit) - Number(credit)
  const most = Math.floor(Number((amount / unitOf(ticket)).toFixed(6))) // 0.3 / 0.1 is a little less than 3
  return Array.from({ length: Math.max(0, most) }, (_, index) => index + 1)
}

/** The credit as staff read and type it: of a pass for entries, these. */
const typedUnit = (ticket: Pick<Ticket, 'type' | 'cost'>) => (ticket.type === 'enters' ? unitOf(ticket) : 1)

export const typedCredit = (ticket: Pick<Ticket, 'type' | 'cost' | 'credit'>) =>
  roundTwoDecimals(Number(ticket.credit) / typedUnit(ticket))

/** What the service stores for it. */
export const storedCredit = (ticket: Pick<Ticket, 'type' | 'cost'>, typed: Amount) =>
  roundTwoDecimals(Number(typed) * typedUnit(ticket))

/** Staff decide anew once they have seen what is left by now. */
export const creditChanged = (ticket: Ticket) => new Refusal(`${t('credit_changed_meanwhile')} ${typedCredit(ticket)}`)
