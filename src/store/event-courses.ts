import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** One day of a course: an event that people sign in to once for all its days. */
export interface EventCourse {
  id: number
  /** Date and time. */
  date_from: string
  date_to: string
  /** In minutes. */
  duration: number
  /** Who was there, by the ids of their sign-ins. */
  attendee_event_course: { id: number }[]
}

/** As it is saved: the day and the time are separate, and a new one has no id. */
export interface EventCourseBody {
  id?: number
  date_from: string
  /** "HH:mm" */
  time_from: string
  /** Empty for a new one. */
  date_to: string
  duration: number | string
}

export const useEventCourses = defineStore('event-courses', () => ({
  getEventCourses: ([eventId]: [eventId: number]): Answer<{ event_courses: EventCourse[] }> =>
    http.get(path`api/v2/manager/events/${eventId}/courses`),

  /** The list replaces all days of the event. */
  upsertEventCourses: ([eventId, event_courses]: [eventId: number, courses: EventCourseBody[]]): Answer<Messages> =>
    http.put(path`api/v2/manager/events/${eventId}/courses`, { event_courses }),
}))
