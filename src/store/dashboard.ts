/*
 * Loads the dashboard in two separate requests: check-ins with their requests in one, coming
 * events, reservations and ending memberships in the other. Both answers pass through `completed`
 * with blanks for lists and names that may be absent. The store holds no data itself, so callers
 * keep what they receive.
 */
import { defineStore } from 'pinia'
import { completed, http, type Answer } from '@/platform/http'
import { blankBeep, type Beep, type BeepRequest } from './beeps'
import type { TicketType } from './client-tickets'

interface Participant {
  /**
   * May be 1 or 0 as well as a boolean, so test it for truth and don't compare it with `true`.
   */
  pivot: { paid: boolean | number }
}

export interface UpcomingEvent {
  id: number
  name: string
  /** The day, with or without a time. */
  date_from: string
  start: string
  type?: 'course' | null
  /** Without "#". */
  color: string
  capacity: number
  capacityUsed: number
  trainer: string | null
  clients: (Participant & { id: number; user: { name: string; email: string | null } })[]
  non_clients: (Participant & { name: string; email: string | null })[]
}

/** Something bookable with its next reservations. */
export interface UpcomingReservations {
  id: number
  name: string
  data: {
    paid: boolean | number
    times: { time_from: string; time_to: string }[]
    /** A client has a user, anybody else a name. */
    attendee: { name?: string; user?: { name: string } }
    signed_out_at: string | null
    created_at: string
  }[]
}

/** A membership that soon ends. */
export interface ExpiringTicket {
  id: number
  client_id: number
  client: { user: { name: string } | null } | null
  type: TicketType
  name: string
  /**
   * May arrive as text, so convert it before adding: "5" + 1 would give "51".
   */
  credit: number | string
  full_credit: number | string
  /** What one entry takes of the credit. */
  cost: number | string
  expires_at: string | null
}

export const useDashboard = defineStore('dashboard', () => ({
  // The `= []` lets it be called without an argument; `patience` is then undefined and the request
  // names no timeout of its own.
  getDashboardInfo: ([patience]: [patience?: number] = []): Answer<{
    beeps: Beep[]
    unfinished_beeps: Beep[]
    beep_requests: BeepRequest[]
  }> =>
    completed(http.get('api/v2/manager/dashboard', { timeout: patience }), {
      beeps: [blankBeep],
      unfinished_beeps: [blankBeep],
    }),

  // The blanks follow the nesting of the answer: an event's client gets a user named "-", a
  // reservation gets an empty `times` and an attendee named "-". A new list in the answer needs
  // its blank here too.
  getDashboardMisc: (): Answer<{
    latest_events: UpcomingEvent[]
    latest_reservations: UpcomingReservations[]
    enters_tickets_to_expire: ExpiringTicket[]
    period_tickets_to_expire: ExpiringTicket[]
    credit_tickets_to_expire: ExpiringTicket[]
  }> =>
    completed(http.get('api/v2/manager/dashboard/misc'), {
      latest_events: [{ clients: [{ user: { name: '-' } }], non_clients: [] }],
      latest_reservations: [{ data: [{ times: [], attendee: { name: '-' } }] }],
      enters_tickets_to_expire: [],
      period_tickets_to_expire: [],
      credit_tickets_to_expire: [],
    }),
}))
