/*
 * Checks the helpers that lay out a day with one column for each resource: the first hour shown,
 * the lanes for simultaneous bookings, the short form of times and the height of an hour.
 */
import { expect, it } from 'vitest'
import { columnsOf, firstHourOf, hourHeight, timesOf } from './columns'

const now = new Date('2026-12-23T14:20:00')
// Only a date after today starts at 0 by itself. A former day is cut at the current hour just like
// today, so 14:20 gives 14 for both.
it.each([
  ['today', '2026-12-23', false, 14],
  ['today with what is over', '2026-12-23', true, 0],
  ['a former day', '2026-12-01', false, 14],
  ['a later day', '2026-12-24', false, 0],
])('begins %s (%s, %s) at %i', (_, date, showsFinished, hour) => {
  expect(firstHourOf(date, now, showsFinished)).toBe(hour)
})

const booking = (category: string, from: string, to: string) => ({
  ...{ name: 'Oto Weiss', category },
  ...{ start: `2026-12-23 ${from}`, end: `2026-12-23 ${to}` },
})

// The third sauna booking begins when the first ends and can follow it in the same lane, so three
// bookings need two lanes. An empty column still has one lane, and a booking whose category
// matches no resource appears nowhere.
it('gives each resource its own bookings, and room for those at the same time', () => {
  const bookings = [
    booking('Sauna', '18:00', '18:30'),
    booking('Sauna', '18:00', '19:00'),
    booking('Sauna', '18:30', '19:00'),
    booking('A court that is gone', '18:00', '19:00'),
  ]
  const columns = columnsOf([{ name: 'Court' }, { name: 'Sauna' }], bookings, '2026-12-23', 0)
  expect(columns.map(({ resource, placed, lanes }) => [resource.name, placed.length, lanes])).toEqual([
    ['Court', 0, 1],
    ['Sauna', 3, 2],
  ])
})

it.each([
  ['08:00', '09:30', '08-09:30'],
  ['08:30', '09:30', '08:30-09:30'],
])('writes from %s to %s as %s', (from, to, text) => {
  expect(timesOf(booking('Sauna', from, to))).toBe(text)
})

// The height is 2400 divided by the shortest slot, kept between 60 and 120: 30 minutes give 80,
// while 5 would give 480 and stop at 120. An empty text counts as 60 minutes, and its 40 is raised
// to 60.
it('stretches the hours for short slots, as far as a screen allows', () => {
  expect([[], [60, '90'], [60, '30'], [5], ['']].map(hourHeight)).toEqual([60, 60, 80, 120, 60])
})
