/*
 * Checks how the end of a membership is turned into days and words, and days into a last day, all
 * against one fixed moment.
 */
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { daysLeft, daysUntil, lastDayOf, whenText } from './validity'

const now = dayjs('2026-03-20 14:30:00')

// Days and words count differently. An end at 13:30 tomorrow is 23 hours away, so no whole day is
// left, yet the text says "in 1 day".
it.each([
  ['2026-03-20', 0, 'today'],
  ['2026-03-20 00:00:00', 0, 'today'],
  ['2026-03-20 23:59:59', 0, 'today'],
  ['2026-03-21', 1, 'in 1 day'],
  ['2026-03-31', 11, 'in 11 days'], // over the change to summer time
  ['2026-04-01 09:30:00', 11, 'in 11 days'],
  ['2026-03-21 13:30:00', 0, 'in 1 day'],
  ['2026-03-19 23:59:59', 0, '1 day ago'],
  ['2026-03-19', -1, '1 day ago'],
  ['2026-03-19 08:30:00', -1, '1 day ago'],
])('a membership that holds until %s has %s whole days left: %s', (validity, days, text) => {
  expect(daysLeft(validity, now)).toBe(days)
  expect(whenText(validity, now)).toBe(text)
})

// Today counts as the first day, so 12 days from the 20th end on the 31st.
it.each([
  [1, '2026-03-20'],
  [12, '2026-03-31'],
  [13, '2026-04-01'],
])('%s days of validity end on %s, and the other way round', (days, lastDay) => {
  expect(lastDayOf(days, now)).toBe(lastDay)
  expect(daysUntil(lastDay, now)).toBe(days)
})

it('leaves one day of a validity that has passed', () => {
  expect([daysUntil('2026-03-19', now), daysUntil('2026-01-01 10:00:00', now)]).toEqual([1, 1])
})
