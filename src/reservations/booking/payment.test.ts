import { expect, it } from 'vitest'
import type { BookingClient, Ticket } from '@/store/client-tickets'
import { fittingTicket, lacksCredit } from './payment'

const ticket = (id: number, credit: number | string, base_ticket_id: number | null) =>
  ({ id, credit, base_ticket_id, type: 'credit' }) as Ticket
const client: BookingClient = {
  id: 1,
  user: { name: 'Ann', email: null },
  tickets: [ticket(1, '0.00', 7), ticket(2, '12.00', 8)],
  shared_tickets: [ticket(3, 5, 7)],
}
const allowed = (...ids: number[]) => ids.map((id) => ({ id, name: '' }))

it.each([
  ['the first with credit', [], 2],
  ['a shared one, if only that is allowed', [7], 3],
  ['none that isn’t allowed', [9], undefined],
])('proposes a membership to pay with: %s', (_, ids, expected) => {
  expect(fittingTicket(client, allowed(...ids))?.id).toBe(expected)
})

it.each([
  [2, 12, false],
  [2, 12.5, true],
  [3, 100, false],
  [null, 100, false],
])('membership %s has too little credit for a total of %s: %s', (id, total, expected) => {
  expect(lacksCredit(client, id, total)).toBe(expected)
})
