import type { SettingTime } from '@/store/event-calendars'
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
