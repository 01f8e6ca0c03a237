/*
 * Checks how dates, times, ages, cash totals and amounts are written under different gym settings.
 * The cases put settings or a currency straight into the root store, and the functions read them
 * back through the computed values of `useFormats`. The bare import registers Slovak with dayjs
 * but doesn't switch to it; without it, the age in the last test would stay English.
 */
import 'dayjs/locale/sk'
import { expect, it, vi } from 'vitest'
import { computed } from 'vue'
import { currentLanguage } from '@/platform/texts'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import type { GymSettings } from '@/store/settings'
import {
  formatAge,
  formatDate,
  formatDateTime,
  formatMoney,
  formatTime,
  roundAccordingToGymSettings,
  useFormats,
} from './formats'

it.each<[settings: Partial<GymSettings>, written: string, weekStart: string]>([
  [{}, '05.03.2026 | 17:04 | 05.03.2026 17:04', '1'],
  [{ date_format: 'MM/DD/YYYY', time_format: '12h', week_start: 0 }, '03/05/2026 | 5:04 PM | 03/05/2026 5:04 PM', '0'],
  [{ date_format: 'DD/MM/YYYY', time_format: '24h', week_start: 1 }, '05/03/2026 | 17:04 | 05/03/2026 17:04', '1'],
])('writes dates and times by %j', (settings, written, weekStart) => {
  useRoot().gymSettings = settings
  const moment = '2026-03-05 17:04:00'
  expect([formatDate(moment), formatTime(moment), formatDateTime(moment)].join(' | ')).toBe(written)
  expect(formatDate(null)).toBe('')
  expect(useFormats().weekStart).toBe(weekStart)
})

it('writes the times of the night in which clocks go forward as they were booked', () => {
  vi.stubEnv('TZ', 'Europe/Bratislava')
  // The date constructor moves the skipped half past two to 3:30, which proves that the zone is in
  // force and that the hour is really missing.
  expect(new Date('2027-03-28T02:30:00').getHours()).toBe(3)
  expect(formatTime('2027-03-28 02:30:00')).toBe('02:30')
  // The ending Z keeps `DAY_OF_TIME` from matching, so this moment is converted with its own date:
  // 00:30 UTC is before the change at 01:00 UTC, hence one hour ahead.
  expect(formatTime('2027-03-28T00:30:00Z')).toBe('01:30')
})

// With '5' there are 20 steps to 1: 2.475 * 20 = 49.5 goes up to 50, and 50 / 20 shows as 2.50. A
// missing setting and 'x' both parse to NaN, which finds no entry, so they round to whole units as
// '0' does.
it.each<[setting: string | undefined, amounts: Record<number, string>]>([
  ['0', { 2.45: '2', 2.5: '3', [-2.5]: '-3' }],
  ['1', { 2.44: '2.4', 2.45: '2.5' }],
  ['2', { 2.44: '2.44', 1.005: '1.01' }],
  ['5', { 2.44: '2.45', 2.42: '2.40', 2.475: '2.50' }],
  [undefined, { 2.45: '2', 2.5: '3' }],
  ['x', { 2.5: '3' }],
])('rounds cash by the setting %j', (setting, amounts) => {
  useRoot().gymSettings = { cash_register_round_decimals: setting }
  for (const [amount, shown] of Object.entries(amounts))
    expect(roundAccordingToGymSettings(Number(amount)).toFixed(useFormats().roundSettingsToFixed)).toBe(shown)
})

it.each([
  ['EUR', '12.5', '12.50\u00a0€'],
  ['CZK', 1.005, '1.01\u00a0Kč'],
  ['CZK', 10.005, '10.01\u00a0Kč'],
  ['USD', -3, '-3.00\u00a0USD'],
  ['EUR', null, '0.00\u00a0€'],
  ['EUR', undefined, '0.00\u00a0€'],
])('writes an amount in %s', (currency, amount, shown) => {
  useRoot().myGym = { currency } as Gym
  expect(formatMoney(amount)).toBe(shown)
})

it('writes a time in the future as just now', () => {
  const now = new Date('2026-03-05T17:04:00')
  // The last two lie after `now`; `formatAge` cuts them back to the clock, so their distance is 0
  // and not "in 5 minutes".
  expect(['16:59:00', '17:04:20', '17:09:00'].map((time) => formatAge(`2026-03-05T${time}`, now))).toEqual([
    '5 minutes ago',
    'a few seconds ago',
    'a few seconds ago',
  ])
})

it('writes an age anew when another language is chosen', () => {
  const now = new Date('2026-03-05T17:04:00')
  const age = computed(() => formatAge('2026-03-05T16:59:00', now))
  expect(age.value).toBe('5 minutes ago')
  currentLanguage.value = 'sk'
  expect(age.value).toBe('pred 5 minútami')
})
