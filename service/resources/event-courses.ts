/*
 * Reads and replaces the days of a course, and lets the event's type follow from whether any days
 * are left.
 */
import { done, takes, type Routes } from '../calls'
import { events } from '../demo/timetable'
import type { Course } from '../events'
import { find } from '../lists'
import { newId } from '../time'

export default {
  'GET api/v2/manager/events/:id/courses': ({ gym, params }) => ({
    event_courses: find(events(gym), params.id!).courses,
  }),

  /** The client sends all days of the course, so a day that is missing is deleted. */
  'PUT api/v2/manager/events/:id/courses': takes('event_courses', ({ gym, params, body }) => {
    const event = find(events(gym), params.id!)
    // The assignment happens after the whole map, so event.courses still holds the old days while
    // attendance is looked up by id. A day without an id gets a new one and an empty attendance
    // list.
    event.courses = body.event_courses.map(
      ({ id, date_from, time_from, date_to, duration }: Course & { time_from: string }) => ({
        id: id ?? newId(),
        date_from: `${date_from} ${time_from}:00`,
        date_to: date_to || date_from,
        duration: Number(duration),
        attendee_event_course: event.courses.find((course) => course.id === id)?.attendee_event_course ?? [],
      }),
    )
    event.generate_type = event.courses.length ? 'course' : null
    return done()
  }),
} satisfies Routes
