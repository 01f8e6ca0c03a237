import { DAY, minutesOf } from '@/core/times'

/** An entry is drawn at least this many minutes long, or its texts would not fit. */
const LEAST = 50

/** From "YYYY-MM-DD HH:mm" to another one, perhaps of the next day. */
export interface Span {
  start: string
  end: string
}

/** An entry on the scale of a day, in minutes from its start, beside those that it would cover. */
export interface Placed<Entry> {
  entry: Entry
  top: number
  bottom: number
  column: number
  columns: number
}

/** The minute of a day at which a moment stands: before the day 0, after it 1440. */
function minuteOn(day: string, moment: string) {
  const date = moment.slice(0, 10)
  if (date !== day) return date < day ? 0 : DAY
  return minutesOf(moment.slice(11, 16))
}

/** Puts the entries of a day side by side where they would cover each other. What ends before `from` isn't shown. */
export function placeEntries<Entry extends Span>(
  entries: Entry[],
  day: string,
  { from = 0, least = LEAST } = {},
): Placed<Entry>[] {
  const placed = entries
    .map((entry) => {
      const end = minuteOn(day, entry.end)
      const top = Math.max(minuteOn(day, entry.start), from)
      return { entry, top, bottom: Math.max(end, top + least), column: 0, columns: 1, end }
    })
    .filter(({ entry, end }) => end > from && entry.start.slice(0, 10) <= day)
    .sort((a, b) => a.top - b.top || b.bottom - a.bottom)

  let group: typeof placed = []
  /** Where each column of the group is free again. */
  let ends: number[] = []
  for (const shown of placed) {
    if (ends.every((end) => end <= shown.top)) [group, ends] = [[], []]
    const free = ends.findIndex((end) => end <= shown.top)
    shown.column = free < 0 ? ends.length : free
    ends[shown.column] = shown.bottom
    group.push(shown)
    for (const member of group) member.columns = ends.length
  }
  return placed
}
