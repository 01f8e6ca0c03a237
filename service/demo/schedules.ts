import type { Gym } from '../gyms'
import { perGym } from '../state'
import { at, day, newId } from '../time'

/** A part of a day. Its times have a date before them, which means nothing. */
export interface Span {
  id: number
  time_from: string
  time_to: string
  price_for_time_period_multiplier?: number
}

interface WeekdayTimes {
  weekday: string
  times: Span[]
  permanent_occupies: Span[]
}

/** When something can be booked: the times of each weekday, and the days on which other times apply. */
export interface Schedule {
  settings: WeekdayTimes[]
  /** The newest last. */
  overrides: { id: number; date_from: string; date_to: string; times: Span[] }[]
}

export const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday']

export const createSpan = (start: string, end: string, price?: number): Span => ({
  id: newId(),
  time_from: at(0, start),
  time_to: at(0, end),
  ...(price !== undefined && { price_for_time_period_multiplier: price }),
})

/** The same times on all these days, 0 is Sunday. */
const week = (days: number[], create: () => Span[]): WeekdayTimes[] =>
  [1, 2, 3, 4, 5, 6, 0].map((number) => ({
    weekday: weekdays[number]!,
    times: days.includes(number) ? create() : [],
    permanent_occupies: [],
  }))

export const schedules = perGym((): Record<string, Schedule> => ({
  'calendar 3': {
    settings: week([1, 2, 3, 4, 5], () => [createSpan('08:00', '12:00'), createSpan('14:00', '20:00')]),
    overrides: [{ id: newId(), date_from: day(9), date_to: day(12), times: [createSpan('09:00', '12:00')] }],
  },
  'reservable 1': {
    settings: week([1, 2, 3, 4, 5], () => [createSpan('07:00', '12:00', 25), createSpan('14:00', '20:00', 30)]),
    overrides: [],
  },
  'reservable 2': {
    settings: week([0, 1, 2, 3, 4, 5, 6], () => [createSpan('06:00', '16:00', 9), createSpan('16:00', '22:00', 14)]),
    overrides: [{ id: newId(), date_from: day(-1), date_to: day(1), times: [createSpan('08:00', '21:00', 12)] }],
  },
  'reservable 3': {
    settings: week([0, 1, 2, 3, 4, 5, 6], () => [createSpan('10:00', '21:00', 8)]).map((one) => ({
      ...one,
      permanent_occupies: [createSpan('12:00', '12:30')],
    })),
    overrides: [],
  },
}))

export const scheduleOf = (gym: Gym, kind: 'calendar' | 'reservable', id: string | number) =>
  (schedules(gym)[`${kind} ${id}`] ??= { settings: [], overrides: [] })
