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

/** On which day of a month ("YYYY-MM") somebody looks first: today, if it is there. */
export function firstDayOf(month: string) {
  const today = dayjs().format('YYYY-MM-DD')
  return today.startsWith(month) ? today : `${month}-01`
}
