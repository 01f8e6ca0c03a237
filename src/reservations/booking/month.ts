import dayjs from 'dayjs'

/** What a day of the month picker shows: something is free, somebody has booked, or it is over. */
export type DayMark = 'free' | 'booked' | 'over'

export function marksOf(day: string, occupiedDates: string[], freeDates: string[]): DayMark[] {
  if (day < dayjs().format('YYYY-MM-DD')) return ['over']
  const marks: DayMark[] = []
  if (freeDates.includes(day)) marks.push('free')
  if (occupiedDates.includes(day)) marks.push('booked')
  return marks
}

/** The day that is chosen when somebody goes to a month ("YYYY-MM"): today if it is in that month, else the first. */
export function firstDayOf(month: string) {
  const today = dayjs().format('YYYY-MM-DD')
  return today.startsWith(month) ? today : `${month}-01`
}
