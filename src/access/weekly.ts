import dayjs from 'dayjs'
import { DAY, minutesOf, timeOf } from '@/core/times'

/** What a new window begins with. In the last hour of the day it has no length yet. */
export function comingHour(now = dayjs().format('HH:mm')) {
  const end = minutesOf(now) + 60
  return { time_from: now, time_to: end < DAY ? timeOf(end) : now }
}

/** A window belongs to one day: the service knows none that goes on after midnight. */
export const passesMidnight = ({ time_from, time_to }: { time_from: string | null; time_to: string | null }) =>
  Boolean(time_from && time_to && time_from > time_to)
