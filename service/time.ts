const pad = (value: number) => String(value).padStart(2, '0')

export const dayOf = (date: Date) => `${date.getFullYear()}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`

export const timeOf = (date: Date) =>
  `${dayOf(date)} ${pad(date.getHours())}:${pad(date.getMinutes())}:${pad(date.getSeconds())}`

/** A day as "YYYY-MM-DD", so many days from today. The demo's dates are made by it, so that they stay recent. */
export function day(offset = 0): string {
  const date = new Date()
  date.setDate(date.getDate() + offset)
  return dayOf(date)
}

/** A time as "YYYY-MM-DD HH:mm:ss" on a day that many days from today. */
export const at = (offset: number, time: string) => `${day(offset)} ${time}:00`

export const now = () => timeOf(new Date())

export const minutesAgo = (minutes: number) => timeOf(new Date(Date.now() - minutes * 60_000))

/** Always the same "random" number between 0 and 1 for the same seed. */
export function random(seed: number): number {
  const x = Math.sin(seed * 12.9898 + 78.233) * 43_758.5453
  return x - Math.floor(x)
}

export const pick = <T>(list: readonly T[], seed: number): T => list[Math.floor(random(seed) * list.length)]!

/** The days from the first to the last that fall on these weekdays. */
export function daysOn(weekdays: (number | string)[], first: string, last: string): string[] {
  const days: string[] = []
  for (const date = new Date(`${first}T12:00:00`); dayOf(date) <= last; date.setDate(date.getDate() + 1))
    if (weekdays.map(Number).includes(date.getDay())) days.push(dayOf(date))
  return days
}

/** The same day so many months later, or the last one of a shorter month. */
export function monthsLater(date: Date, months: number): Date {
  const later = new Date(date)
  later.setMonth(later.getMonth() + months)
  if (later.getDate() !== date.getDate()) later.setDate(0)
  return later
}

const FIRST_ID = 10_000

let id = FIRST_ID

/** An id for a record that is made while the service runs. */
export const newId = () => ++id

/** Lets a new demo have the same ids as the one before it. */
export const restartIds = () => void (id = FIRST_ID)
