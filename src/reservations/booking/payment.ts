import type { BookingClient } from '@/store/client-tickets'
import type { Reservable } from '@/store/reservables'

/** What a client can pay with: first the client's own memberships, then those that others share. */
export const ticketsOf = (client: BookingClient | undefined) =>
  client ? [...client.tickets, ...client.shared_tickets] : []

/** The first membership with something left that may pay for the resource. */
export const fittingTicket = (client: BookingClient | undefined, allowed: Reservable['allowed_tickets']) =>
  ticketsOf(client).find(
    ({ id, credit, base_ticket_id }) =>
      id && Number(credit) > 0 && (!allowed.length || allowed.some((template) => template.id === base_ticket_id)),
  )

/** Whether the client's own membership has less credit than the total. One that somebody shares isn't checked. */
export const lacksCredit = (client: BookingClient | undefined, ticketId: number | null, total: number) =>
  Boolean(
    client?.tickets.some(({ id, type, credit }) => id === ticketId && type === 'credit' && Number(credit) < total),
  )
