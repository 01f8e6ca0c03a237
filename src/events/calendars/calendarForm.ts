import { nounAfter, t } from '@/platform/texts'
import type { EventCalendar, EventCalendarBody } from '@/store/event-calendars'

export const newCalendar: EventCalendarBody = {
  type: 'normal',
  name: '',
  visible: 1,
  email_notifications: 1,
  trainer_id: null,
  intersection_max_attendees: null,
  closest_reservation_minutes: '',
  days_latest_reservation: '',
  sub_calendar_tracks: [],
}

export const formOf = (calendar: EventCalendar): EventCalendarBody => ({
  ...calendar,
  visible: Number(Boolean(calendar.visible)),
  email_notifications: Number(Boolean(calendar.email_notifications)),
  closest_reservation_minutes: calendar.closest_reservation_minutes ?? '',
  sub_calendar_tracks: calendar.sub_calendar_tracks ?? [],
})

/**
 * How many people may come in all to events that overlap. It is never less than the largest event takes. A stored 0
 * means no limit; a typed 0 is raised like any other number.
 */
export function maximumOf(
  typed: EventCalendarBody['intersection_max_attendees'],
  stored: typeof typed,
  biggestEvent: number | null,
) {
  if (typed === null || typed === '' || (stored === 0 && Number(typed) === 0)) return null
  return Math.max(Number(typed), biggestEvent ?? 0)
}

const range = (first: number, last: number, unit: number, title: (number: number) => string) =>
  Array.from({ length: last - first + 1 }, (_, index) => index + first).map((number) => ({
    value: number * unit,
    title: title(number),
  }))

/** How close to its start something can be booked, in minutes. */
export const closestReservations = () => [
  { value: '', title: t('now') },
  ...range(1, 12, 5, (number) => `${number * 5}m`),
  ...range(2, 24, 60, (number) => `${number}h`),
  ...range(2, 10, 1440, (number) => `${number} (${nounAfter(number, 'days')})`),
]
