import dayjs from 'dayjs'
import { DAY, minutesOf, timeOf } from '@/core/times'

/** The times that a new window proposes: the coming hour, but only until midnight. */
export const comingHour = (now = dayjs().format('HH:mm')) => ({
  time_from: now,
  time_to: timeOf(Math.min(minutesOf(now) + 60, DAY - 1)),
})

/** A window belongs to one day: the service knows none that goes on after midnight. */
export const passesMidnight = ({ time_from, time_to }: { time_from: string | null; time_to: string | null }) =>
  Boolean(time_from && time_to && time_from > time_to)
