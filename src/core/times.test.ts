import { expect, it } from 'vitest'
import { minutesOf, timeOf } from './times'

it.each([
  [0, '00:00'],
  [510, '08:30'],
  ['1439', '23:59'],
  ['08:30', '08:30'],
  ['08:30:00', '08:30'],
])('reads the time of day %s as %s', (told, time) => {
  expect(timeOf(told)).toBe(time)
  expect(timeOf(minutesOf(time))).toBe(time)
})
