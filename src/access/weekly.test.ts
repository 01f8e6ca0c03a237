import { expect, it } from 'vitest'
import { comingHour, passesMidnight } from './weekly'

it.each([
  ['14:07', '15:07'],
  ['22:59', '23:59'],
  ['23:30', '23:59'],
])('proposes a window from %s to %s, within the day', (now, time_to) =>
  expect(comingHour(now)).toEqual({ time_from: now, time_to }),
)

it.each([
  ['22:00', '06:00', true],
  ['06:00', '22:00', false],
  ['06:00', '06:00', false],
  ['22:00', null, false],
])('from %s to %s passes midnight: %s', (time_from, time_to, passes) =>
  expect(passesMidnight({ time_from, time_to })).toBe(passes),
)
