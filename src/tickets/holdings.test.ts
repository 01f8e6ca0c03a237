import { expect, it } from 'vitest'
import type { Ticket } from '@/store/client-tickets'
import type { Client } from '@/store/clients'
import { canCharge, holdingsText, leadingTicket } from './holdings'

const [own, foreign] = [{ gym_id: 1 }, { gym_id: 2 }]
const used = { ...own, status: 'empty', activates_at: null }
const expired = { ...own, status: 'inactive', activates_at: null }
const paused = { ...own, status: 'inactive', activates_at: '2027-01-31' }

it.each([
  [[own, own, foreign], [], 'client_has_multiple_tickets'],
  [[own, foreign], [own], 'client_has_charged_ticket'],
  [[foreign], [own], 'client_has_franchise_ticket'],
  [[], [own], 'client_has_shared_ticket'],
  [[], [], 'client_does_not_have_charged_ticket'],
  [[used, expired], [expired], 'client_does_not_have_charged_ticket'],
  [[paused], [], 'client_has_charged_ticket'],
])('with the tickets %j and %j of others it says "%s"', (tickets_with_foreign, shared_tickets, text) => {
  expect(holdingsText({ gym_id: 1, tickets_with_foreign, shared_tickets } as unknown as Client)).toBe(text)
})

it.each([
  [[used, expired, own, foreign], own],
  [[paused, own], own],
  [[expired, paused], paused],
  [[expired, used], expired],
  [[], undefined],
])('of %j a list shows %j', (tickets_with_foreign, leading) => {
  expect(leadingTicket({ tickets_with_foreign } as unknown as Client)).toBe(leading)
})

it.each([
  [null, 30, true],
  [7, 1, false],
  [7, 0, true],
  [7, '-10.00', true],
])('with instalments %s and credit %s a ticket can be charged: %s', (ticket_membership_id, credit, can) => {
  expect(canCharge({ ticket_membership_id, credit } as Ticket)).toBe(can)
})
