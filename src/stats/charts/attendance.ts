import type { ProfitEntry } from '@/store/stats'

/** How many signed in to events out of how many could, and the colour that tells whether that is good. */
export function attendanceOf({ event_attendees_count: signedIn, possible_attendees_count: places }: ProfitEntry) {
  const count = `${signedIn} / ${places}`
  if (!places) return { text: count }
  const percent = (100 * signedIn) / places
  return {
    text: `${count} (${percent.toFixed(2)}%)`,
    color: percent < 30 ? 'text-error' : percent < 80 ? undefined : 'text-success',
  }
}
