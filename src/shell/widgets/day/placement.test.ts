import { expect, it } from 'vitest'
import { placeEntries } from './placement'

const entry = (start: string, end: string) => ({ start: `2026-12-${start}:00`, end: `2026-12-${end}:00` })

it('puts side by side what would cover each other, and nothing else', () => {
  const entries = [
    entry('23 08:00', '23 10:00'),
    entry('23 09:00', '23 10:00'),
    entry('23 10:00', '23 11:00'),
    entry('23 15:00', '23 15:10'),
    entry('23 15:20', '23 16:20'), // the short entry before is drawn longer than it lasts
  ]
  const places = placeEntries(entries, '2026-12-23').map(({ top, column, columns }) => [top / 60, column, columns])
  expect(places).toEqual([
    [8, 0, 2],
    [9, 1, 2],
    [10, 0, 1],
    [15, 0, 2],
    [15 + 1 / 3, 1, 2],
  ])
})

it('goes on after midnight, and leaves out what ended before the first hour', () => {
  const entries = [entry('22 23:00', '23 01:00'), entry('23 06:00', '23 07:30'), entry('23 23:30', '24 00:30')]
  const on = (day: string, from: number) => placeEntries(entries, day, { from }).map(({ top, bottom }) => [top, bottom])
  expect(on('2026-12-23', 0)).toEqual([
    [0, 60],
    [360, 450],
    [1410, 1460],
  ])
  expect(on('2026-12-23', 420)).toEqual([
    [420, 470],
    [1410, 1460],
  ])
})
