/*
 * Checks the texts and numbers for expiring tickets and coming classes.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { ExpiringTicket, UpcomingEvent } from '@/store/dashboard'
import { byDay, capacityPercent, whatIsLeft } from './upcoming'

// The clock stands still late in the day, so a ticket that expires today must still give 0 days,
// not a negative number.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-02T17:42') }))
afterEach(() => void vi.useRealTimers())

// Entries are the credit divided by the cost: 250 / 100 = 2.5 is shown as 3, and -2.5 as -3, so
// halves go away from zero. Amounts may come as texts or numbers.
it.each<[Partial<ExpiringTicket>, string]>([
  [{ type: 'period', expires_at: '2026-03-02' }, 'Remaining 0 days'],
  [{ type: 'period', expires_at: '2026-03-05' }, 'Remaining 3 days'],
  [{ type: 'enters', credit: '250.00', full_credit: '1000.00', cost: 100 }, 'Remaining 3 / 10 entries'],
  [{ type: 'enters', credit: -250, full_credit: 1000, cost: 100 }, 'Arrears -3 / 10 entries'],
  [{ type: 'credit', credit: -4.5, full_credit: 50 }, 'Arrears -4.5 / 50 credits'],
])('says of %j: %s', (ticket, text) => {
  expect(Object.values(whatIsLeft(ticket as ExpiringTicket)).join(' ')).toBe(text)
})

// An overfull class stops at 100, and one without places gives 0 or 100 instead of a division by
// zero.
it.each([
  [20, 5, 25],
  [10, 12, 100],
  [0, 0, 0],
  [0, 3, 100],
])('fills a class of %i places with %i people to %i %%', (capacity, capacityUsed, percent) =>
  expect(capacityPercent({ capacity, capacityUsed })).toBe(percent),
)

// Days keep the order of their first class and aren't sorted, so the 3rd precedes the 2nd. The
// hour plays no part.
it('groups classes by their days, in the order in which they come', () => {
  const events = ['2026-03-03 18:00:00', '2026-03-02', '2026-03-03 06:00:00'].map((date_from, id) => ({
    id,
    date_from,
  }))
  const days = byDay(events as UpcomingEvent[])
  expect(days.map(([day, list]) => [day, ...list.map(({ id }) => id)])).toEqual([
    ['2026-03-03', 0, 2],
    ['2026-03-02', 1],
  ])
})
