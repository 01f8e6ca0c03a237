import { isNear, searchable, searcher } from '@/core/search'
import type { CalendarEntry } from '../entry'

const textsOf = ({ name, start, trainer, attendee_names }: CalendarEntry) => [name, start, trainer, ...attendee_names]

/**
 * The entries whose name, time, trainer or participants hold what was typed. Only where there are none, those that come
 * near it count: by its digits, one time is near every other.
 */
export function findEntries(entries: CalendarEntry[], typed: string): CalendarEntry[] {
  const found = searcher(entries, textsOf)(typed)
  if (found.length) return found
  return entries.filter((entry) => textsOf(entry).some((text) => isNear(searchable(text), searchable(typed).trim())))
}
