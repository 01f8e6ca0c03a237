import dayjs, { type Dayjs } from 'dayjs'
import { isSame } from '@/core/utilities'

const DAY = 'YYYY-MM-DD'
const wholePeriod = (moment: Dayjs, unit: 'day' | 'month' | 'year') =>
  [moment.startOf(unit), moment.endOf(unit)] as const

const ranges = {
  today: (now: Dayjs) => wholePeriod(now, 'day'),
  yesterday: (now: Dayjs) => wholePeriod(now.subtract(1, 'day'), 'day'),
  'last-7-days': (now: Dayjs) => [now.subtract(7, 'day'), now] as const,
  'last-30-days': (now: Dayjs) => [now.subtract(30, 'day'), now] as const,
  'this-month': (now: Dayjs) => wholePeriod(now, 'month'),
  'last-month': (now: Dayjs) => wholePeriod(now.subtract(1, 'month'), 'month'),
  'this-year': (now: Dayjs) => wholePeriod(now, 'year'),
  'last-year': (now: Dayjs) => wholePeriod(now.subtract(1, 'year'), 'year'),
  'last-12-months': (now: Dayjs) => [now.subtract(12, 'month').startOf('month'), now.endOf('month')] as const,
}

export type RangeName = keyof typeof ranges
const names = Object.keys(ranges) as RangeName[]

/** The first and the last day of a named range, as "2026-12-20". */
export function daysOf(range: RangeName, now = dayjs()): [from: string, to: string] {
  const [from, to] = ranges[range](now)
  return [from.format(DAY), to.format(DAY)]
}

/**
 * The name of the range that has these days today, if there is one. On the 31st, "this month" and "last 30 days" are
 * the same days, so the range that is `usual` on the page is preferred.
 */
export const rangeOf = (from: string, to: string, usual?: RangeName | null, now = dayjs()) =>
  [...(usual ? [usual] : []), ...names].find((name) => isSame(daysOf(name, now), [from, to])) ?? null
