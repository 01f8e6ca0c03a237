import { expect, it } from 'vitest'
import { timeOf } from '@/core/times'
import type { CalendarEntry } from '../entry'
import { hoursOf, slotAt, slotsOf, startsIn, tracksOf, windowsOf } from './track'

const windowFrom = (from: string, to: string) =>
  windowsOf([{ time_from: `2020-01-01 ${from}:00`, time_to: `2020-01-01 ${to}:00` }])[0]!

it.each([
  ['08:00', '10:00', 60, '08:00 09:00', '08:00 09:00'],
  ['08:30', '10:00', 30, '08:30 09:00 09:30', '09:00 10:00'],
  ['08:00', '08:30', 60, '', ''],
  ['22:00', '00:00', 60, '22:00 23:00', '22:00 23:00'],
  ['22:00', '06:00', 60, '22:00 23:00', '22:00 23:00'],
])('cuts %s to %s by %i minutes into %j, under the hours %j', (from, to, length, slots, hours) => {
  const window = windowFrom(from, to)
  const texts = (minutes: number[]) => minutes.map(timeOf).join(' ')
  expect([texts(slotsOf(window, length)), texts(hoursOf(window))]).toEqual([slots, hours])
})

it('drops where the pointer is: what remains at the end of a window belongs to its last slot', () => {
  const window = windowFrom('08:00', '09:50')
  expect(slotsOf(window, 15)).toHaveLength(7)
  expect([0, 0.55, 0.9, 1].map((share) => timeOf(slotAt(window, 15, share)!))).toEqual([
    '08:00',
    '09:00',
    '09:30',
    '09:30',
  ])
  expect(slotAt(window, 120, 0.5)).toBeUndefined()
})

it('a window also has the events that begin at its very end', () => {
  const window = windowFrom('08:00', '10:00')
  const starts = (time: string) => startsIn(window, { start: `2026-12-23 ${time}:00` } as CalendarEntry)
  expect(['07:59', '08:00', '10:00', '10:01'].map(starts)).toEqual([false, true, true, false])
})

it.each<[names: string[] | null, tracks: string[]]>([
  [
    ['Room', 'Floor'],
    ['Room: 0', 'Floor: "1"', 'null: null "" "x" 2'],
  ],
  [[], ['null: 0 "1" null "" "x" 2']],
  [null, ['null: 0 "1" null "" "x" 2']],
])('sorts the events into the tracks %j, and those without a track below', (names, tracks) => {
  const entries = [0, '1', null, '', 'x', 2].map((track_index) => ({ track_index }) as CalendarEntry)
  const texts = tracksOf(names, entries).map(
    ({ title = null, entries }) => `${title}: ${entries.map((entry) => JSON.stringify(entry.track_index)).join(' ')}`,
  )
  expect(texts).toEqual(tracks)
})

it('shows no place for events without a track while there are none', () => {
  expect(tracksOf(['Room'], []).map(({ index }) => index)).toEqual([0])
})
