import { expect, it, vi } from 'vitest'
import { readDay, readTime } from './dates'

it.each([
  ['3.5.2026', 'DD.MM.YYYY', '2026-05-03'],
  ['3. 5. 26', 'DD.MM.YYYY', '2026-05-03'],
  ['03052026', 'DD.MM.YYYY', '2026-05-03'],
  ['030526', 'DD.MM.YYYY', '2026-05-03'],
  ['3.5.', 'DD.MM.YYYY', '2027-05-03'],
  ['05/03/2026', 'MM/DD/YYYY', '2026-05-03'],
  ['2026-5-3', 'YYYY-MM-DD', '2026-05-03'],
  ['20260503', 'YYYY-MM-DD', '2026-05-03'],
  ['31.2.2026', 'DD.MM.YYYY', undefined],
  ['3', 'DD.MM.YYYY', undefined],
  ['3.5.202', 'DD.MM.YYYY', undefined],
  ['zajtra', 'DD.MM.YYYY', undefined],
])('reads "%s" in %s as %s', (text, format, day) => {
  vi.useFakeTimers({ now: new Date(2027, 0, 9) })
  expect(readDay(text, format)).toBe(day)
})

it.each([
  ['2026-12-28', '1.1.', '2027-01-01', undefined],
  ['2027-01-03', '30.12.', '2026-12-30', undefined],
  ['2026-12-26', '26.12.', '2026-12-26', (day: string) => day >= '2026-12-26'],
  ['2026-12-26', '1.7.', '2027-07-01', (day: string) => day >= '2026-12-26'],
  ['2026-12-28', '31.12.', '2027-12-31', (day: string) => day >= '2027-01-01'],
  ['2027-01-05', '31.12.', '2027-12-31', (day: string) => day >= '2027-01-05'],
  ['2026-12-28', '1.1.', '2027-01-01', (day: string) => day >= '2026-12-28'],
  ['2026-12-28', '1.1.', '2026-01-01', (day: string) => day <= '2026-12-28'],
  ['2026-12-28', '31.1.', '2026-01-31', (day: string) => day >= '2026-01-01'],
  ['2027-01-20', '31.12.', '2026-12-31', (day: string) => day >= '2026-12-01'],
  ['2027-01-03', '1.6.', '2026-06-01', (day: string) => day <= '2027-01-03'],
  ['2026-12-26', '1.1.', '2026-01-01', (day: string) => day <= '2026-06-30'],
  ['2026-12-26', '1.6.', '2026-06-01', (day: string) => day >= '2026-01-01' && day <= '2026-12-26'],
  ['2026-12-28', '31.2.', undefined, undefined],
])('takes, on %s, "%s" for a day that the field allows, in this year if it can be: %s', (now, text, day, isAllowed) => {
  vi.useFakeTimers({ now: new Date(`${now}T12:00`) })
  expect(readDay(text, 'DD.MM.YYYY', isAllowed)).toBe(day)
})

it.each([
  ['2026-12-26', '25.12.', '2026-12-25', (day: string) => day >= '2026-12-26'],
  ['2026-12-26', '26.12.', '2026-12-26', (day: string) => day >= '2026-12-27'],
  ['2026-12-26', '27.12.', '2026-12-27', (day: string) => day >= '2025-12-01' && day <= '2026-12-26'],
])(
  'takes, on %s, "%s" for %s, which the field refuses, and not for a day that is a year off',
  (now, text, day, isAllowed) => {
    vi.useFakeTimers({ now: new Date(`${now}T12:00`) })
    expect([readDay(text, 'DD.MM.YYYY', isAllowed), isAllowed(day)]).toEqual([day, false])
  },
)

it.each([
  ['9', '09:00'],
  ['930', '09:30'],
  ['0930', '09:30'],
  ['9.30', '09:30'],
  ['23:59', '23:59'],
  ['12:05 am', '00:05'],
  ['9:30 PM', '21:30'],
  ['24:00', undefined],
  ['9:60', undefined],
  ['9:3', undefined],
  ['13 pm', undefined],
])('reads the time "%s" as %s', (text, time) => expect(readTime(text)).toBe(time))
