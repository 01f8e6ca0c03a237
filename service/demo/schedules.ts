import { refuse } from '../calls'
import type { Gym } from './gyms'
import { perGym } from './state'
import { at, day, newId } from './time'

/** A part of a day. It is read with a date, of which only the time counts. */
interface Span {
  id: number
  time_from: string
  time_to: string
  price_for_time_period_multiplier?: number
}
/** What staff have added comes in another form than what was stored before. */
type WrittenSpan = Span | { start: string; end: string; price?: number | string }

interface WeekdayTimes {
  weekday: string
  times: Span[]
  permanent_occupies: Span[]
}

/** When something can be booked: by the weekday, and otherwise for some days. */
interface Schedule {
  settings: WeekdayTimes[]
  /** The newest last. */
  overrides: { id: number; date_from: string; date_to: string; times: Span[] }[]
}

export const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday']
export const weekdayOf = (date: string) => new Date(`${date}T12:00:00`).getDay()

const span = (start: string, end: string, price?: number): Span => ({
  id: newId(),
  time_from: at(0, start),
  time_to: at(0, end),
  ...(price !== undefined && { price_for_time_period_multiplier: price }),
})

const stored = (spans: WrittenSpan[] = []) =>
  spans.map((one) => {
    if ('id' in one) return one
    const price = one.price === undefined ? undefined : Number(one.price)
    if (Number.isNaN(price)) refuse({ price: ['The price must be a number.'] })
    return span(one.start, one.end, price)
  })

export const storeWeek = (settings: { weekday: string; times: WrittenSpan[]; permanent_occupies?: WrittenSpan[] }[]) =>
  settings.map(({ weekday, times, permanent_occupies }) => ({
    weekday,
    times: stored(times),
    permanent_occupies: stored(permanent_occupies),
  }))

/** The same times on all these days, 0 is Sunday. */
const week = (days: number[], create: () => Span[]): WeekdayTimes[] =>
  [1, 2, 3, 4, 5, 6, 0].map((number) => ({
    weekday: weekdays[number]!,
    times: days.includes(number) ? create() : [],
    permanent_occupies: [],
  }))

const schedules = perGym((): Record<string, Schedule> => ({
  'calendar 3': {
    settings: week([1, 2, 3, 4, 5], () => [span('08:00', '12:00'), span('14:00', '20:00')]),
    overrides: [{ id: newId(), date_from: day(9), date_to: day(12), times: [span('09:00', '12:00')] }],
  },
  'reservable 1': {
    settings: week([1, 2, 3, 4, 5], () => [span('07:00', '12:00', 25), span('14:00', '20:00', 30)]),
    overrides: [],
  },
  'reservable 2': {
    settings: week([0, 1, 2, 3, 4, 5, 6], () => [span('06:00', '16:00', 9), span('16:00', '22:00', 14)]),
    overrides: [{ id: newId(), date_from: day(-1), date_to: day(1), times: [span('08:00', '21:00', 12)] }],
  },
  'reservable 3': {
    settings: week([0, 1, 2, 3, 4, 5, 6], () => [span('10:00', '21:00', 8)]).map((one) => ({
      ...one,
      permanent_occupies: [span('12:00', '12:30')],
    })),
    overrides: [],
  },
}))

export const scheduleOf = (gym: Gym, kind: 'calendar' | 'reservable', id: string | number) =>
  (schedules(gym)[`${kind} ${id}`] ??= { settings: [], overrides: [] })

/** The times of a day; the newest rule for it counts. */
export function timesOn({ settings, overrides }: Schedule, date: string): Span[] {
  const rule = overrides.findLast(({ date_from, date_to }) => date_from <= date && date <= date_to)
  return (rule ?? settings.find(({ weekday }) => weekday === weekdays[weekdayOf(date)]))?.times ?? []
}

interface Rule {
  date_from: string
  date_to?: string
  allowed_times: WrittenSpan[]
}

export function addRule({ overrides }: Schedule, { date_from, date_to = date_from, allowed_times }: Rule) {
  if (!allowed_times.length) refuse({ allowed_times: ['Add at least one time.'] })
  const [first, last] = [date_from, date_to].sort()
  overrides.push({ id: newId(), date_from: first!, date_to: last!, times: stored(allowed_times) })
}

/** A rule is known by its own id alone. */
export function removeRule(gym: Gym, id: string) {
  for (const { overrides } of Object.values(schedules(gym))) {
    const index = overrides.findIndex((rule) => rule.id === Number(id))
    if (index >= 0) return void overrides.splice(index, 1)
  }
  refuse({ id: ['This record no longer exists.'] }, 404)
}
