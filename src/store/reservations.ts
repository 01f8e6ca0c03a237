/*
 * Loads events for a range of dates, and books or cancels slots of a reservable. Each method
 * unpacks one positional list and sends a single request. The store keeps no state: `reserve` gets
 * its slots from the caller, and nothing here updates them after a booking or a cancellation.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { GymEvent } from './events'
import type { ReservationSlot } from './reservables'

/**
 * In `reserve`, `||` turns 0 extras, an empty day and 0 weeks into null, but an empty list of
 * weekdays is truthy and goes out as `[]`.
 */
export const useReservations = defineStore('reservations', () => ({
  // Without a trainer the last segment is empty; `??` would still pass on an id of 0.
  getEvents: ([start, end, trainerId]: [start: string, end: string, trainerId: number | null]): Answer<{
    events: GymEvent[]
  }> => http.post(path`api/v2/manager/events/index/${trainerId ?? ''}`, { start, end }, { changesNothing: true }),

  /** A slot is in the list once, or once for each chosen place. */
  reserve: ([reservableId, client_type, client_id, name, email, reservations, ticket, extras, day, weekdays, weeks]: [
    reservableId: number,
    clientType: 'client' | 'attendee',
    clientId: number | null,
    name: string | null,
    email: string | null,
    slots: ReservationSlot[],
    ticketId: number | null,
    extraAttendees: number,
    day: string,
    /** To repeat it every week: 0 is Sunday. */
    weekdays: number[] | null,
    weeks: number | null,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/reservables/${reservableId}/reservations/reserve`, {
      client_type,
      client_id,
      name,
      email,
      reservations,
      ticket,
      date_format: 'Y-m-d',
      extra_attendees: extras || null,
      reservation_date: day || null,
      generate_in_advance_days: weekdays || null,
      generate_in_advance_weeks: weeks || null,
    }),

  // Takes the id of the whole booking. The id of one of its times is a number too, so the compiler
  // does not notice a mix-up.
  cancelReservation: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/reservables/reservations/${id}/cancel`),

  /** Cancels one slot of a booking. */
  cancelReservationTime: ([timeId]: [timeId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/reservables/reservations/times/${timeId}/cancel`),
}))
