import { expect, it } from 'vitest'
import type { GymEvent } from '@/store/events'
import type { CalendarViewType } from '../entry'
import { entryOf, firstHourOf } from './entries'
import { findEntries } from './findEntries'
import { comingDaysOf, daysOf, rangeOf, step, titleOf } from './view'

const entry = (start: string, end = start, fields: Partial<GymEvent> = {}) =>
  entryOf({
    id: 1,
    title: 'Yoga',
    start: `2026-12-${start}:00`,
    end: `2026-12-${end}:00`,
    color: 'ff0000',
    public: '1',
    attendee_names: [],
    ...fields,
  } as GymEvent)

it.each<[CalendarViewType, string, range: string[], next: string, title: string, days: number]>([
  ['month', '2026-12-31', ['2026-12-01', '2026-12-31'], '2027-01-31', 'December 2026', 35],
  ['month', '2027-01-31', ['2027-01-01', '2027-01-31'], '2027-02-28', 'January 2027', 35],
  ['week', '2026-12-27', ['2026-12-21', '2026-12-27'], '2027-01-03', '21.12 - 27.12.2026', 7],
  ['4day', '2026-03-28', ['2026-03-28', '2026-03-31'], '2026-04-01', '28.03 - 31.03.2026', 4],
  ['day', '2026-12-31', ['2026-12-31', '2026-12-31'], '2027-01-01', '31.12.2026 (Th)', 1],
  ['day-variable', '2026-12-31', ['2026-12-31', '2026-12-31'], '2027-01-01', '31.12.2026 (Th)', 1],
])('shows the right days for a %s around %s', (view, day, range, next, title, days) => {
  expect([rangeOf(view, day), step(view, day, 1), titleOf(view, day)]).toEqual([range, next, title])
  expect(daysOf(view, day)).toHaveLength(days)
})

it.each([
  ['2026-12-23', '2026-12-21', 14],
  ['2026-12-01', '2026-11-30', 35],
  ['2026-11-23', '2026-10-26', 42],
  ['2027-01-23', '2026-12-28', 35],
])('begins the month of %s with the week of %s when finished events are hidden', (month, first, count) => {
  const days = comingDaysOf(month, month.startsWith('2026-12') ? month : '2026-12-23')
  expect([days[0], days.length]).toEqual([first, count])
})

it.each<[color: string, Partial<GymEvent>]>([
  ['#ff0000', { color: '#ff0000' }],
  ['primary', { color: '' }],
  ['#ff9999', { public: '0' }],
  ['grey', { public: '0', color: '' }],
  ['#ff9999', { isOld: true }],
  ['black', { isOld: true, canceled: 1 }],
])('gives an event the colour %s: %j', (color, fields) => {
  expect(entry('23 18:00', '23 19:00', fields).color).toBe(color)
})

it('tells how full a class is, also without a capacity', () => {
  const full = (capacity: string, capacityUsed: number) =>
    entry('23 18:00', '23 19:00', { capacity, capacityUsed }).capacityPercent
  expect([full('12', 3), full('0', 0), full('', 2)]).toEqual([25, 0, 0])
})

it('begins with the hour of the earliest event', () => {
  expect(firstHourOf([entry('24 09:30'), entry('23 18:00')])).toBe(9)
  expect(firstHourOf([])).toBe(0)
})

it.each([
  ['', 'Yoga, Spinning, Box'],
  ['18:00', 'Yoga'],
  ['18:30', ''],
  ['varga', 'Spinning'],
  ['cierna', 'Box'],
  ['joga', 'Yoga'],
  ['spining', 'Spinning'],
  ['zumba', ''],
])('finds for "%s": %s', (typed, found) => {
  const entries = [
    entry('23 18:00'),
    entry('23 19:00', '23 20:00', { title: 'Spinning', trainer: 'Tomáš Varga' }),
    entry('24 17:00', '24 18:00', { title: 'Box', attendee_names: ['Lucia Čierna'] }),
  ]
  expect(
    findEntries(entries, typed)
      .map(({ name }) => name)
      .join(', '),
  ).toBe(found)
})
