import dayjs from 'dayjs'

const pad = (part: string | number, length = 2) => String(part).padStart(length, '0')

/**
 * The day that somebody means, as "YYYY-MM-DD", in the order of the gym's date format: "3.5.2026", "3/5/26", "03052026",
 * or "3.5.": without a year it is in this one wherever the field allows that, else in the next or the last one. A field
 * that allows all of them takes the nearest. But nobody who types yesterday's date means next year's: where a field begins
 * or ends with today, a day just outside of it stays what it is.
 */
export function readDay(
  text: string,
  format: string,
  isAllowed: (day: string) => boolean = () => true,
): string | undefined {
  const order = (['D', 'M', 'Y'] as const).toSorted((one, other) => format.indexOf(one) - format.indexOf(other))
  let parts: string[] = text.match(/\d+/g) ?? []
  if (parts.length === 1 && [6, 8].includes(text.trim().length)) {
    const digits = parts[0]!
    const lengths = order.map((part) => (part === 'Y' ? digits.length - 4 : 2))
    parts = lengths.map((length, index) => {
      const start = lengths.slice(0, index).reduce((sum, one) => sum + one, 0)
      return digits.slice(start, start + length)
    })
  }
  if (parts.length === 2) {
    const now = dayjs()
    const days = [0, 1, -1].flatMap((years) => {
      const year = String(now.year() + years)
      return readDay(parts.toSpliced(order.indexOf('Y'), 0, year).join(' '), format) ?? []
    })
    const distanceTo = (day: string) => Math.abs(now.diff(day, 'day'))
    if (days.every(isAllowed)) return days.toSorted((one, other) => distanceTo(one) - distanceTo(other))[0]
    const isOpenToday = [-1, 0, 1].some((offset) => isAllowed(now.add(offset, 'day').format('YYYY-MM-DD')))
    const isMeant = isOpenToday && distanceTo(days[0]!) < 14
    return (isMeant ? undefined : days.find(isAllowed)) ?? days[0]
  }
  if (parts.length !== 3) return undefined
  const of = (part: 'D' | 'M' | 'Y') => parts[order.indexOf(part)]!
  const year = of('Y').length === 2 ? `20${of('Y')}` : of('Y')
  const day = `${pad(year, 4)}-${pad(of('M'))}-${pad(of('D'))}`
  return year.length === 4 && dayjs(day).format('YYYY-MM-DD') === day ? day : undefined
}

/** The time that somebody means, as "HH:mm": "9", "9:30", "930", "9.30", "9:30 pm". */
export function readTime(text: string): string | undefined {
  const [, first, second = '', half] = /^\s*(\d{1,2})\s*[:.,]?\s*(\d{2})?\s*([ap])?\.?(?:m\.?)?\s*$/i.exec(text) ?? []
  if (first === undefined) return undefined
  let hour = Number(first)
  if (half && (hour < 1 || hour > 12)) return undefined
  if (half) hour = (hour % 12) + (half.toLowerCase() === 'p' ? 12 : 0)
  return hour < 24 && Number(second) < 60 ? `${pad(hour)}:${pad(second)}` : undefined
}
