import { t } from '@/core/texts'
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
  sub_calendar_tracks: calendar.sub_calendar_tracks ?? [],
})

/**
 * How many may come while events overlap: never fewer than to the biggest event. A stored 0 means no limit, unlike one
 * that somebody types.
 */
export function maximumOf(
  typed: EventCalendarBody['intersection_max_attendees'],
  stored: typeof typed,
  biggestEvent: number | null,
) {
  if (typed === null || typed === '' || (stored === 0 && Number(typed) === 0)) return null
  return Math.max(Number(typed), biggestEvent ?? 0)
}

const list = (count: number, unit: number, title: (number: number) => string, first = 1) =>
  Array.from({ length: count }, (_, index) => index + first).map((number) => ({
    value: number * unit,
    title: title(number),
  }))

/** How close to its start something can be booked, in minutes. */
export const closestReservations = () => [
  { value: '', title: t('now') },
  ...list(12, 5, (number) => `${number * 5}m`),
  ...list(24, 60, (number) => `${number}h`),
  ...list(9, 1440, (number) => `${number} (${t('of_days')})`, 2),
]
