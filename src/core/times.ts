/** The minutes of a day. */
export const DAY = 24 * 60

/** The minutes from midnight until a time of day. */
export const minutesOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5))

/** A time of day as "HH:mm". The service sends it like this, with seconds, or as the minutes after midnight. */
export function timeOf(time: string | number) {
  if (String(time).includes(':')) return String(time).slice(0, 5)
  const minutes = Number(time)
  return [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':')
}
