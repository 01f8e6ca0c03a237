import { formatTime } from '@/core/formats'
import { isNear, searchable, searcher } from '@/core/search'
import type { CalendarEntry } from '../entry'

const textsOf = ({ name, start, trainer, attendee_names }: CalendarEntry) => [
  name,
  formatTime(start), // people type the time as the calendar shows it
  trainer,
  ...attendee_names,
]

/**
 * Finds entries by their name, time, trainer or participants. Similar texts only count when nothing matches, since the
 * digits of a time are similar to those of every other time.
 */
export function findEntries(entries: CalendarEntry[], typed: string): CalendarEntry[] {
  const found = searcher(entries, textsOf)(typed)
  if (found.length) return found
  return entries.filter((entry) => textsOf(entry).some((text) => isNear(searchable(text), searchable(typed).trim())))
}
