import { refuse } from './calls'
import { forbiddenEmails } from './demo/bookables'
import type { Gym } from './gyms'
import { cents, ticketOf } from './till'
import { isValid } from './visits'

/** Refuses the addresses that the gym has barred. */
export function checkBarred(gym: Gym, kind: 'events' | 'reservations', email: string | null | undefined) {
  const isForbidden = forbiddenEmails(gym).some(
    (one) => one.email.toLowerCase() === email?.toLowerCase() && one.forbidden_for.includes(kind),
  )
  if (isForbidden) refuse({ email: ['This address may not book.'] })
}

/** Takes a booking from a membership: money from credit, entries from a pass, nothing from a period. */
export function payBooking(gym: Gym, clientId: number, ticketId: number, price: number, entries = 1) {
  const ticket = ticketOf(gym, ticketId)
  if (!ticket || ![ticket.client_id, ticket.shared_with].includes(clientId))
    return refuse({ ticket: ['This membership belongs to somebody else.'] })
  const takesEntries = gym.settings.events_deduct_enters_from_ticket !== 'never'
  const taken = cents({ period: 0, enters: takesEntries ? entries * ticket.cost : 0, credit: price }[ticket.type])
  if (!isValid(ticket) || ticket.credit < taken) refuse({ ticket: ['There is not enough credit on the membership.'] })
  ticket.credit = cents(ticket.credit - taken)
  return { ticket_id: ticket.id, ticket_name: ticket.name, taken, paid: true }
}

/** Gives back what a booking has taken. */
export function returnCredit(gym: Gym, ticketId: number | null, amount: number) {
  const ticket = ticketOf(gym, ticketId)
  if (ticket) ticket.credit = cents(ticket.credit + amount)
}

/** The days on which a booking repeats itself after the first one. */
export interface Repetition {
  generate_in_advance_days: number[] | null
  generate_in_advance_weeks: number | null
}
