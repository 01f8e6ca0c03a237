import type { BookingClient } from '@/store/client-tickets'
import type { Reservable } from '@/store/reservables'

/** What a client can pay with: the own memberships, then those that others share. */
export const ticketsOf = (client: BookingClient | undefined) =>
  client ? [...client.tickets, ...client.shared_tickets] : []

/** The first one with something left, among those that the resource is meant for. */
export const fittingTicket = (client: BookingClient | undefined, allowed: Reservable['allowed_tickets']) =>
  ticketsOf(client).find(
    ({ id, credit, base_ticket_id }) =>
      id && Number(credit) > 0 && (!allowed.length || allowed.some((one) => one.id === base_ticket_id)),
  )

/** Whether an own membership of money holds less than the total. A shared one isn't judged. */
export const lacksCredit = (client: BookingClient | undefined, ticketId: number | null, total: number) =>
  Boolean(
    client?.tickets.some(({ id, type, credit }) => id === ticketId && type === 'credit' && Number(credit) < total),
  )
