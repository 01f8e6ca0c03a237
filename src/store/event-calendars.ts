import { defineStore } from 'pinia'
import { bodyOf, http, keysOf, path, type Answer, type Messages, type Values } from '@/platform/http'

export interface EventCalendarBody {
  /** A variable calendar has no timetable: people choose a time within given hours. */
  type: 'normal' | 'variable'
  name: string
  /** Members see it. */
  visible: boolean | number
  email_notifications: boolean | number
  /** The trainer whose calendar it is; null for a common one. */
  trainer_id: number | null
  /** How many may come while events overlap. */
  intersection_max_attendees: number | string | null
  /** How close to its start an event can be booked; empty: right up to it. */
  closest_reservation_minutes: number | '' | null
  /** How many days ahead an event can be booked. */
  days_latest_reservation: number | string | null
  /** The names of the lines that a variable calendar is split into. */
  sub_calendar_tracks: string[] | null
}

/** A group of events, with a tab of its own. */
export interface EventCalendar extends EventCalendarBody {
  id: number
  /** The default calendar takes over the events of a deleted one. */
  default_calendar: boolean | number
}

/** A span of a day. A stored one has dates too, of which only the time counts. */
export type SettingTime = { id: number; time_from: string; time_to: string } | { start: string; end: string }

export type Weekday = 'monday' | 'tuesday' | 'wednesday' | 'thursday' | 'friday' | 'saturday' | 'sunday'

/** When people can sign in on a day of the week. */
export interface EventCalendarSetting<Time = SettingTime> {
  weekday: Weekday
  times: Time[]
}

/** Other times for some days, in place of the weekly ones. */
export interface OverridingSetting<Time = SettingTime> {
  id: number
  date_from: string
  /** Null for a rule without an end. */
  date_to: string | null
  times: Time[]
}

export const eventCalendarKeys = keysOf<EventCalendarBody>()([
  'type',
  'name',
  'visible',
  'email_notifications',
  'trainer_id',
  'intersection_max_attendees',
  'closest_reservation_minutes',
  'days_latest_reservation',
  'sub_calendar_tracks',
])
type CalendarValues = Values<EventCalendarBody, typeof eventCalendarKeys>

function calendarBody(values: CalendarValues) {
  const body = bodyOf(eventCalendarKeys, values)
  const tracks = values[8]
  return { ...body, sub_calendar_tracks: tracks?.length ? tracks : null }
}

export const useEventCalendars = defineStore('event-calendars', () => ({
  getEventCalendarSettings: ([id]: [id: number]): Answer<{
    /** Empty until they are first set. */
    settings: EventCalendarSetting[]
    overrided_settings: OverridingSetting[]
  }> => http.get(path`api/v2/manager/event-calendars/${id}/settings`),

  getEventCalendarSettingsForDay: ([id, date]: [id: number, date: string]): Answer<{
    setting: { times: { time_from: string; time_to: string }[] } | null
  }> => http.get(path`api/v2/manager/event-calendars/${id}/settings/${date}`),

  storeEventCalendar: (values: CalendarValues): Answer<Messages> =>
    http.post('api/v2/manager/event-calendars', calendarBody(values)),

  updateEventCalendar: ([id, ...values]: [id: number, ...CalendarValues]): Answer<Messages> =>
    http.put(path`api/v2/manager/event-calendars/${id}`, calendarBody(values)),

  reorder: ([items]: [calendars: EventCalendar[]]): Answer<Messages> =>
    http.post('api/v2/manager/event-calendars/reorder', { items }, { harmless: true }),

  updateSettings: ([id, settings, allowed_times]: [
    id: number,
    settings: EventCalendarSetting[],
    firstDay: string,
  ]): Answer<Messages> => http.put(path`api/v2/manager/event-calendars/${id}/settings`, { settings, allowed_times }),

  storeOverridingSetting: ([id, date_from, date_to, allowed_times]: [
    id: number,
    from: string,
    to: string | undefined,
    times: SettingTime[],
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/event-calendars/${id}/settings/overriding`, { date_from, date_to, allowed_times }),

  deleteEventCalendar: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/event-calendars/${id}`),

  deleteSetting: ([settingId]: [settingId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/event-calendars/settings/${settingId}`),
}))
