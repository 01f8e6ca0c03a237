import dayjs from 'dayjs'

const DAY = 24 * 60

/** A time of day as "HH:mm". The service tells it so, with seconds, or as the minutes after midnight. */
export function timeOf(time: string | number) {
  if (String(time).includes(':')) return String(time).slice(0, 5)
  const minutes = Number(time)
  return [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':')
}

export function minutesOf(time: string) {
  const [hours, minutes] = time.split(':').map(Number) as [number, number]
  return hours * 60 + minutes
}

/** What a new window begins with. In the last hour of the day it has no length yet. */
export function comingHour(now = dayjs().format('HH:mm')) {
  const end = minutesOf(now) + 60
  return { time_from: now, time_to: end < DAY ? timeOf(end) : now }
}

/** A window belongs to one day: the service knows none that goes on after midnight. */
export const passesMidnight = ({ time_from, time_to }: { time_from: string | null; time_to: string | null }) =>
  Boolean(time_from && time_to && time_from > time_to)
