import dayjs from 'dayjs'
import type { EventCourse, EventCourseBody } from '@/store/event-courses'
import type { GymEvent } from '@/store/events'

/**
 * A day of a course as it is edited. `stored` is sent back with it, so that nothing else that the service has about it
 * is lost.
 */
export interface CourseRow {
  /** Negative for a new day. */
  id: number
  stored: EventCourse | null
  /** "YYYY-MM-DD" */
  date: string | null
  /** "HH:mm" */
  time: string | null
  duration: number | string | null
}

const startOf = (moment: string) => ({ date: dayjs(moment).format('YYYY-MM-DD'), time: dayjs(moment).format('HH:mm') })

export const rowOf = (stored: EventCourse): CourseRow => ({
  id: stored.id,
  stored,
  ...startOf(stored.date_from),
  duration: stored.duration,
})

/** One more day, like the event itself. */
export const newRow = ({ date_from, duration }: GymEvent, id: number): CourseRow => ({
  id,
  stored: null,
  ...startOf(date_from),
  duration,
})

/** What is sent for a day of a course. A class that goes past midnight ends on the next day. */
export function courseBody({ stored, date, time, duration }: CourseRow): EventCourseBody {
  const end = dayjs(`${date}T${time}`).add(Number(duration), 'minute').format('YYYY-MM-DD')
  return { ...stored, date_from: date!, time_from: time!, date_to: stored ? end : '', duration: duration! }
}
