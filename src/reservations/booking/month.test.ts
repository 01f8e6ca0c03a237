import { beforeEach, expect, it, vi } from 'vitest'
import { firstDayOf, marksOf } from './month'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-12-23T23:30') }))

it.each([
  ['2026-12-22', ['over']],
  ['2026-12-23', ['free', 'booked']],
  ['2026-12-24', ['booked']],
  ['2026-12-25', []],
])('marks %s as %j', (day, marks) => {
  expect(marksOf(day, ['2026-12-22', '2026-12-23', '2026-12-24'], ['2026-12-23'])).toEqual(marks)
})

it.each([
  ['2026-12', '2026-12-23'],
  ['2027-01', '2027-01-01'],
])('begins the month %s with the day %s', (month, day) => expect(firstDayOf(month)).toBe(day))
