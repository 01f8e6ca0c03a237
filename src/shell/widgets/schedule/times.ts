import { weekday_names } from '@/core/options'
import type { SettingTime, Weekday } from '@/store/event-calendars'
import type { AllowedTime } from '@/store/reservables'

/** Part of a day. A stored one may have dates, of which only the time counts. It is sent back unchanged. */
export type DayTime = SettingTime | AllowedTime

/** A time that somebody adds. `start` and `end` are "HH:mm", and `price` is that of a slot. */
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

/** The week as the service has it, or an empty one if it was never set up. */
export const weekOf = <Setting extends { weekday: Weekday; times: DayTime[] }>(settings: Setting[]) =>
  settings.length ? settings : weekday_names.map((weekday) => ({ weekday, times: [] }) as unknown as Setting)
