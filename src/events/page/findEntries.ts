import { formatTime } from '@/core/formats'
import { isNear, searchable, searcher } from '@/core/search'
import type { CalendarEntry } from '../entry'

const namesOf = ({ name, trainer, attendee_names }: CalendarEntry) => [name, trainer, ...attendee_names]
/** People type the time as the calendar shows it. */
const textsOf = (entry: CalendarEntry) => [formatTime(entry.start), ...namesOf(entry)]

/**
 * Finds entries by their name, time, trainer or participants. Similar names only count when nothing matches. Times
 * never do: each is similar to every other one.
 */
export function findEntries(entries: CalendarEntry[], typed: string): CalendarEntry[] {
  const found = searcher(entries, textsOf)(typed)
  if (found.length) return found
  return entries.filter((entry) => namesOf(entry).some((text) => isNear(searchable(text), searchable(typed).trim())))
}
