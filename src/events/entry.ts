import type { GymEvent } from '@/store/events'

export type CalendarViewType = 'month' | 'week' | '4day' | 'day' | 'day-variable'

/** An event as the calendar shows it. */
export interface CalendarEntry {
  id: number
  name: string
  /** "YYYY-MM-DD HH:mm:ss" */
  start: string
  end: string
  color: string
  timed: true
  trainer: string | null
  /** Marked, to be changed together with others. */
  selected: boolean
  capacity: number | string
  capacityUsed: number
  capacityPercent: number
  attendee_names: string[]
  client_priority: GymEvent['client_priority']
  track_index: GymEvent['track_index']
  event: GymEvent
}

/** Marks an event in the calendar. It changes the entry itself, which all parts of the page share. */
export function markEntry(entry: CalendarEntry, isSelected: boolean) {
  entry.selected = isSelected
}
