/*
 * Checks what is sent for an edited and for a new course day, above all the date on which it ends.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { EventCourse } from '@/store/event-courses'
import type { GymEvent } from '@/store/events'
import { courseBody, newRow, rowOf } from './courses'

/** A place where the clocks change in the night after March 28th. */
beforeEach(() => void vi.stubEnv('TZ', 'Europe/Bratislava'))

/**
 * 23:30 plus 60 minutes is 00:30 on the 29th. The stored `date_to` is the 28th, so the expected
 * date can only come from the calculation.
 */
const late = {
  ...{ id: 3, date_from: '2026-03-28 23:30:00', date_to: '2026-03-28', duration: 60 },
  attendee_event_course: [{ id: 70 }],
} as EventCourse

it('sends a day back with all that the service has about it, and the day on which it ends', () => {
  expect(courseBody(rowOf(late))).toEqual({
    ...late,
    ...{ date_from: '2026-03-28', time_from: '23:30', date_to: '2026-03-29' },
  })
  // 23:45 hours after 23:30 would be 23:15 on the 29th, but the skipped hour makes it 00:15 on the
  // 30th.
  expect(courseBody({ ...rowOf(late), duration: 23 * 60 + 45 })).toMatchObject({ date_to: '2026-03-30' })
})

// Without a stored day `date_to` stays empty, and the temporary id -1 isn't sent.
it('adds a day with the date, time and length of the event', () => {
  const event = { date_from: '2026-03-22 17:30:00', duration: 45 } as GymEvent
  expect(courseBody(newRow(event, -1))).toEqual({
    ...{ date_from: '2026-03-22', time_from: '17:30', date_to: '', duration: 45 },
  })
})
