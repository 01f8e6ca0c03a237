import { weekday_names } from '@/core/options'
import type { SettingTime, Weekday } from '@/store/event-calendars'
import type { AllowedTime } from '@/store/reservables'

/** Part of a day. A stored one comes with dates, of which only the time counts; both forms go back as they are. */
export type DayTime = SettingTime | AllowedTime

/** As it is added, "HH:mm" both; the price is that of a slot. */
export interface NewTime {
  start: string
  end: string
  price?: number | string
}

export const startOf = (time: DayTime) => ('start' in time ? time.start : time.time_from.slice(11, 16))
export const endOf = (time: DayTime) => ('end' in time ? time.end : time.time_to.slice(11, 16))

function priceOf(time: DayTime) {
  if ('price' in time) return time.price
  return 'price_for_time_period_multiplier' in time ? time.price_for_time_period_multiplier : undefined
}

export function textOf(time: DayTime) {
  const price = priceOf(time)
  return `${startOf(time)} - ${endOf(time)}${price === undefined ? '' : ` (${price})`}`
}

export const byStart = (one: DayTime, other: DayTime) => startOf(one).localeCompare(startOf(other))

/** The week as the service has it, or one that was never set up. */
export const weekOf = <Setting extends { weekday: Weekday; times: DayTime[] }>(settings: Setting[]) =>
  settings.length ? settings : weekday_names.map((weekday) => ({ weekday, times: [] }) as unknown as Setting)
