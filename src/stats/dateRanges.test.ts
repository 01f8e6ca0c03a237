import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { daysOf, rangeOf, type RangeName } from './dateRanges'

test.each<[RangeName, on: string, from: string, to: string]>([
  ['yesterday', '2026-01-01', '2025-12-31', '2025-12-31'],
  ['last-7-days', '2026-03-03', '2026-02-24', '2026-03-03'],
  ['this-month', '2026-12-20', '2026-12-01', '2026-12-31'],
  ['last-month', '2026-03-31', '2026-02-01', '2026-02-28'],
  ['last-year', '2026-06-15', '2025-01-01', '2025-12-31'],
  ['last-12-months', '2026-03-10', '2025-03-01', '2026-03-31'],
])('%s, chosen on %s', (range, on, from, to) => {
  expect(daysOf(range, dayjs(`${on}T23:30`))).toEqual([from, to])
})

test('finds the name of a range by its days, and no name for other days', () => {
  const now = dayjs('2026-03-03T23:30')
  expect(rangeOf('2026-02-24', '2026-03-03', null, now)).toBe('last-7-days')
  expect(rangeOf('2026-02-25', '2026-03-03', null, now)).toBeNull()
})
