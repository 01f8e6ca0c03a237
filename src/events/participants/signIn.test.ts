/*
 * Checks which memberships can pay for a place and which of them is chosen, with the clock held at
 * the evening of March 28th.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { canPay, fittingTicket, type HeldTicket } from './signIn'

/** The clocks change in the night after this day. */
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-28T20:00') }))

// For a "period", the days left must exceed the distance from today: the 30th is 2 days away, so 3
// are enough, but the 31st is 3 away and they aren't. Past days count alike, so the 25th fails
// too.
it.each([
  ['credit', '6.99', '2026-03-30', false],
  ['credit', '7.00', '2026-03-30', true],
  ['credit', null, '2026-03-30', false],
  ['enters', '0', '2026-03-30', false],
  ['enters', '1', '2026-03-30', true],
  ['period', 3, '2026-03-30', true],
  ['period', 3, '2026-03-31', false],
  ['period', 3, '2026-03-25', false],
  ['period', 1, '2026-03-28', true],
] as const)('a membership of the type "%s" with %s left can pay on %s: %s', (type, credit, day, isEnough) => {
  expect(canPay({ type, credit } as HeldTicket, { price: '7.00', day })).toBe(isEnough)
})

it('chooses the first membership that the event is meant for and that can pay', () => {
  const ticket = (id: number, base_ticket_id: number, credit: number) =>
    ({ id, type: 'enters', credit, base_ticket_id }) as HeldTicket
  // The first has a base ticket that isn't accepted, the second has no entry left, so the third is
  // chosen.
  const held = [ticket(1, 4, 5), ticket(2, 9, 0), ticket(3, 9, 2)]
  const place = { price: 7, day: '2026-03-30' }
  expect(fittingTicket(held, [9], place)?.id).toBe(3)
  expect(fittingTicket(held, [], place)).toBeUndefined()
})
