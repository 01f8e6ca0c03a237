import dayjs from 'dayjs'
import { formatDate, inWords, useFormats } from '@/core/formats'
import { capitalizeFirstLetter } from '@/core/utilities'
import type { CalendarViewType } from '../entry'

const DAY = 'YYYY-MM-DD'
export const addDays = (day: string, count: number) => dayjs(day).add(count, 'day').format(DAY)

/** The Monday of a day's week. Day.js has a `startOf('week')`, but that depends on the language. */
const mondayOf = (day: string) => addDays(day, -((dayjs(day).day() + 6) % 7))

/** The first and the last day whose events a view shows. */
export function rangeOf(view: CalendarViewType, day: string): [first: string, last: string] {
  if (view === 'month') return [dayjs(day).startOf('month').format(DAY), dayjs(day).endOf('month').format(DAY)]
  if (view === 'week') return [mondayOf(day), addDays(mondayOf(day), 6)]
  return [day, view === '4day' ? addDays(day, 3) : day]
}

/** All days that a view shows. A month is filled up to whole weeks. */
export function daysOf(view: CalendarViewType, day: string): string[] {
  let [first, last] = rangeOf(view, day)
  if (view === 'month') [first, last] = [mondayOf(first), addDays(mondayOf(last), 6)]
  return Array.from({ length: dayjs(last).diff(first, 'day') + 1 }, (_, index) => addDays(first, index))
}

/** The days of a month in whole weeks. In the current month, the weeks before this one are left out. */
export const comingDaysOf = (month: string, now: string): string[] =>
  daysOf('month', month).filter((day) => month.slice(0, 7) !== now.slice(0, 7) || day >= mondayOf(now))

const lengths = { week: 7, '4day': 4, day: 1, 'day-variable': 1 }

/** The day to show after one step forward or back. */
export const step = (view: CalendarViewType, day: string, direction: 1 | -1) =>
  view === 'month' ? dayjs(day).add(direction, 'month').format(DAY) : addDays(day, direction * lengths[view])

/** What the view shows, in words: "December 2026", "21.12 - 27.12.2026", "23.12.2026 (We)". */
export function titleOf(view: CalendarViewType, day: string): string {
  if (view === 'month') return capitalizeFirstLetter(inWords(day).format('MMMM YYYY'))
  const [first, last] = rangeOf(view, day)
  if (first === last) return `${formatDate(day)} (${capitalizeFirstLetter(inWords(day).format('dd'))})`
  return `${dayjs(first).format(useFormats().date.slice(0, 5))} - ${formatDate(last)}`
}
