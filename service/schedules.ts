import { done, refuse, takes, type Call, type Routes } from './calls'
import { createSpan, scheduleOf, schedules, weekdays, type Schedule, type Span } from './demo/schedules'
import type { Gym } from './gyms'
import { newId } from './time'

/** The client sends stored spans as it got them, and those that staff have just added in another form. */
type WrittenSpan = Span | { start: string; end: string; price?: number | string }

export const weekdayOf = (date: string) => new Date(`${date}T12:00:00`).getDay()

const stored = (spans: WrittenSpan[] = []) =>
  spans.map((one) => {
    if ('id' in one) return one
    const price = one.price === undefined ? undefined : Number(one.price)
    if (Number.isNaN(price)) refuse({ price: ['The price must be a number.'] })
    return createSpan(one.start, one.end, price)
  })

export const storeWeek = (settings: { weekday: string; times: WrittenSpan[]; permanent_occupies?: WrittenSpan[] }[]) =>
  settings.map(({ weekday, times, permanent_occupies }) => ({
    weekday,
    times: stored(times),
    permanent_occupies: stored(permanent_occupies),
  }))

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

function addRule({ overrides }: Schedule, { date_from, date_to = date_from, allowed_times }: Rule) {
  if (!allowed_times.length) refuse({ allowed_times: ['Add at least one time.'] })
  const [first, last] = [date_from, date_to].sort()
  overrides.push({ id: newId(), date_from: first!, date_to: last!, times: stored(allowed_times) })
}

/** The call names only the rule and not its schedule, so this searches all of them. */
function removeRule(gym: Gym, id: string) {
  for (const { overrides } of Object.values(schedules(gym))) {
    const index = overrides.findIndex((rule) => rule.id === Number(id))
    if (index >= 0) return void overrides.splice(index, 1)
  }
  refuse({ id: ['This record no longer exists.'] }, 404)
}

/** The calls that the schedules of calendars and of what members book have in common. */
export const scheduleRoutes = (path: string, kind: 'calendar' | 'reservable'): Routes => ({
  [`GET ${path}/:id/settings`]: ({ gym, params }: Call) => {
    const { settings, overrides } = scheduleOf(gym, kind, params.id!)
    return { settings, overrided_settings: overrides }
  },

  [`POST ${path}/:id/settings/overriding`]: takes('date_from date_to? allowed_times', ({ gym, params, body }) => {
    addRule(scheduleOf(gym, kind, params.id!), body)
    return done('Created')
  }),

  [`DELETE ${path}/settings/:id`]: ({ gym, params }: Call) => {
    removeRule(gym, params.id!)
    return done('Deleted')
  },
})
