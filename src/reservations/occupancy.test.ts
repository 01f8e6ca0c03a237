/*
 * Checks how bookable times are cut into slots and how toggling a slot changes the occupied times,
 * with stored times (`time_from`, `time_to`) mixed with plain ones (`start`, `end`).
 */
import { expect, it } from 'vitest'
import { slotsOf, toggle } from './occupancy'

const stored = (id: number, from: string, to: string) => ({
  id,
  time_from: `2026-01-01 ${from}:00`,
  time_to: `2026-01-01 ${to}:00`,
})

// The number of slots is rounded: 90 minutes make 1.5 hours and so 2 slots, the second cut because
// its last minute, 09:59, is not bookable. 80 minutes make 1.33 and so 1. A time that ends at
// 00:00 or later counts on past midnight.
it.each([
  { times: ['08:00', '09:30'], slots: ['08:00', '09:00 (cut)'] },
  { times: ['08:00', '09:20'], slots: ['08:00'] },
  { times: ['22:00', '00:00'], slots: ['22:00', '23:00'] },
  { times: ['23:00', '01:00'], slots: ['23:00', '00:00'] },
])('has the slots $slots of an hour in the time $times', ({ times: [start, end], slots }) => {
  const found = slotsOf([{ start: start!, end: end! }], [], 60)
  expect(found.map((slot) => slot.start + (slot.isWhole ? '' : ' (cut)'))).toEqual(slots)
})

it('frees the whole occupied time that begins with a slot, or occupies the single slot', () => {
  const times = [stored(2, '10:00', '12:00'), { start: '08:00', end: '10:00' }]
  const occupied = [stored(5, '08:00', '10:00')]
  const slots = slotsOf(times, occupied, 60)
  expect(slots.map(({ start, isOccupied }) => [start, isOccupied])).toEqual([
    ['08:00', true],
    ['09:00', true],
    ['10:00', false],
    ['11:00', false],
  ])
  expect(toggle(occupied, slots[0]!)).toEqual([])
  // 09:00 lies inside the occupied time but doesn't begin it, so a new time is added beside the
  // longer one.
  expect(toggle(occupied, slots[1]!)).toEqual([...occupied, { start: '09:00', end: '10:00' }])
})
