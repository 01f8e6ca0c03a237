import { expect, it } from 'vitest'
import type { EventRepeater } from '@/store/events'
import { entriesOf, timeAfter } from './repeater'

it.each([
  ['18:00', 45, '18:45'],
  ['23:30', 60, '00:30'],
  ['09:05:00', 5, '09:10'],
])('ends what begins at %s after %d minutes at %s', (start, minutes, end) => {
  expect(timeAfter(start, minutes)).toBe(end)
})

it('puts each repeater on its days of the week, also past midnight, and draws inactive ones in grey', () => {
  const repeater = (fields: object) => ({ active: true, repeat_days: [1], ...fields }) as EventRepeater
  const entries = entriesOf(
    [
      repeater({ repeat_days: ['0', 6], time_from: '23:30:00', time_to: '00:30:00' }),
      repeater({ active: false, time_from: '08:00', time_to: '09:00' }),
    ],
    '2036-12-24', // a Wednesday
  )
  expect(entries.map(({ start, end, index }) => [start, end, index])).toEqual([
    ['2036-12-21 23:30', '2036-12-22 00:30', 0],
    ['2036-12-27 23:30', '2036-12-28 00:30', 0],
    ['2036-12-22 08:00', '2036-12-22 09:00', 1],
  ])
  expect(entries.map(({ color }) => color === 'grey')).toEqual([false, false, true])
})
