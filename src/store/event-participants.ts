/*
 * Turns the actions of a manager on an event's participants into requests: listing them, signing
 * people in, removing them, and marking absence, payment and extra attendees. No state is kept
 * here; a call takes its values as one array and hands back the service's answer. Changes are
 * answered with messages, not with a new list, so the current state has to be read again with
 * `getEventParticipants`. Both ways of signing in put their own fields first and the shared terms
 * last, and `signInBody` gives those terms their names, so the order of the array matters.
 */
import { defineStore } from 'pinia'
import { bodyOf, http, path, type Answer, type Messages, type Option } from '@/platform/http'
import type { Category } from './categories'
import type { ClientUser } from './clients'
import type { EventCourse } from './event-courses'
import type { GymEvent } from './events'

/** A sign-in to an event. */
export interface SignIn {
  id: number
  /** Contains "NonClient" for somebody who isn't a client. */
  attendee_type: string
  price: number | string
  price_alternative_name: string | null
  ticket_id: number | null
  ticket_name: string | null
  extra_attendees: number
  /** Waits for a free place. */
  backup: boolean | number
  paid: boolean | number
  absent: boolean | number
  /** The id of the online payment; "delete" while the payment is under way. */
  stripe_payment_id: string | null
  created_at: string
  total_reservations_count: number
  unattended_reservations_count: number
}

/** A code that opens a door. It works only with the status 2. */
export interface Passcode {
  passcode: string
  status: number
}

/**
 * Two ids meet here: the outer `id` and `pivot.id`, which belongs to the sign-in.
 * `markAsAbsentInCourse` asks for the sign-in's id, and the days of a course list their attendees
 * by it too, so the two must not be swapped.
 */
export interface ClientParticipant {
  id: number
  user: Pick<ClientUser, 'name' | 'email' | 'username' | 'phone'>
  categories: Pick<Category, 'name' | 'hex_color'>[]
  arrears: { amount: number | string }[]
  notes: { body: string }[]
  passcodes: Passcode[]
  pivot: SignIn
}

/**
 * The contact details lie directly on this object, whereas a client's are under `user`.
 * `passcodes` may be missing here, so code that handles both kinds needs a fallback.
 */
export interface NonClientParticipant {
  id: number
  name: string
  email: string | null
  phone_number: string | null
  passcodes?: Passcode[]
  pivot: SignIn
}

/** Somebody who signed in, and perhaps out again. */
export interface AttendeeLog {
  /** The name and the e-mail. */
  identifier: string
  created_at: string
  signed_out_at: string | null
}

/**
 * These plural words go out as `type` when a participant is marked. `getEventParticipant` puts the
 * singular 'client' or 'non_client' into its path instead, so the two sets aren't interchangeable.
 */
export type ParticipantGroup = 'clients' | 'non_clients'

/** The details of an event that is created by this sign-in. They are ignored if the event exists already. */
export type SignInTerms = [
  priceAlternativeId: number | null,
  eventName: string,
  date: string | null,
  /** "HH:mm" */
  time: string,
  duration: number | string,
  price: number | string,
  trainerId: number | null,
  calendarId: number | null,
  /** To repeat it every week: 0 is Sunday. */
  weekdays: number[] | null,
  weeks: number | null,
  /** Only in a variable calendar. */
  trackIndex: number | null,
]

/**
 * The names stand in the order of `SignInTerms`, since values and names meet only by position: the
 * fourth value, "18:00" say, becomes `time_from`. Change both lists together. `duration` and
 * `price` have the same type, so swapping them in one list would send a price as a duration
 * without a type error.
 */
const signInKeys = [
  'price_alternative_id',
  'event_name',
  'date',
  'time_from',
  'duration',
  'price',
  'trainer_id',
  'event_calendar_id',
  'generate_in_advance_days',
  'generate_in_advance_weeks',
  'track_index',
] as const

/** With "new", the sign-in creates the event. */
type EventId = number | 'new'

/**
 * `new_event` is derived from the same id that the callers put into the path, so the two can't
 * disagree: 'new' gives 1, and event 5 gives 0.
 */
function signInBody(eventId: EventId, terms: SignInTerms) {
  const body = bodyOf(signInKeys, terms)
  // Both are taken out to turn falsy values into null below: 0 weeks becomes null. An empty list
  // of weekdays is truthy and stays a list, and [0], Sunday alone, is kept as well.
  const { generate_in_advance_days: days, generate_in_advance_weeks: weeks } = body
  return {
    ...body,
    new_event: eventId === 'new' ? 1 : 0,
    generate_in_advance_days: days || null,
    generate_in_advance_weeks: weeks || null,
  }
}

export const useEventParticipants = defineStore('event-participants', () => ({
  /** The date chooses the day of a course. */
  getEventParticipants: ([eventId, date]: [eventId: number, date: string | null]): Answer<{
    event: GymEvent
    clients: ClientParticipant[]
    non_clients: NonClientParticipant[]
    signed_out_participants: AttendeeLog[]
    event_courses: EventCourse[]
  }> => http.get(path`api/v2/manager/events/${eventId}/participants` + (date ? path`?date=${date}` : '')),

  // The kind comes last in the values but before the id in the path: [5, 8, 'client'] asks for
  // events/5/participants/client/8.
  getEventParticipant: ([eventId, attendeeId, kind]: [
    eventId: number,
    attendeeId: number,
    kind: 'client' | 'non_client',
  ]): Answer<{ attendee_logs: AttendeeLog[] }> =>
    http.get(path`api/v2/manager/events/${eventId}/participants/${kind}/${attendeeId}`),

  // Whatever follows the third value is taken as the terms, so a client without a membership still
  // needs an explicit null for the ticket. With 'new' the path itself reads
  // events/new/participants.
  storeClient: ([eventId, client, ticket, ...terms]: [
    eventId: EventId,
    clientId: number,
    ticketId: number | null,
    ...SignInTerms,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/events/${eventId}/participants`, { client, ticket, ...signInBody(eventId, terms) }),

  // Four fields of the person come before the terms here, against two in `storeClient`. An empty
  // note has to be passed as '' to keep the terms in their places.
  storeNonClient: ([eventId, name, email, phone_number, details, ...terms]: [
    eventId: EventId,
    name: string,
    email: string,
    phoneNumber: string,
    note: string,
    ...SignInTerms,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/events/${eventId}/ncparticipants/`, {
      name,
      email,
      phone_number,
      details,
      ...signInBody(eventId, terms),
    }),

  deleteClient: ([eventId, clientId]: [eventId: number, clientId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/events/${eventId}/participants?client=${clientId}`),

  // The id travels as `client` although it isn't a client's; `ncparticipants` in the path is what
  // tells this call from `deleteClient`.
  deleteNonClient: ([eventId, attendeeId]: [eventId: number, attendeeId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/events/${eventId}/ncparticipants?client=${attendeeId}`),

  // Sends the wanted state rather than a toggle, so repeating the call sends the same body. `type`
  // tells which of the two groups the id belongs to.
  markAsAbsent: ([eventId, attendeeId, type, absent]: [
    eventId: number,
    attendeeId: number,
    group: ParticipantGroup,
    absent: boolean,
  ]): Answer<Messages> =>
    http.post(
      path`api/v2/manager/events/${eventId}/participants/${attendeeId}/absent/mark`,
      { type, absent },
      { harmless: true },
    ),

  // The date picks the day of the course. No group goes along, because the id is that of the
  // sign-in, not of the person.
  markAsAbsentInCourse: ([eventId, signInId, date, absent]: [
    eventId: number,
    signInId: number,
    date: string,
    absent: boolean,
  ]): Answer<Messages> =>
    http.post(
      path`api/v2/manager/events/${eventId}/participants/${signInId}/absent-in-course/mark`,
      { date, absent },
      { harmless: true },
    ),

  markAsPaid: ([eventId, attendeeId, type, paid]: [
    eventId: number,
    attendeeId: number,
    group: ParticipantGroup,
    paid: boolean,
  ]): Answer<Messages> =>
    http.post(
      path`api/v2/manager/events/${eventId}/participants/${attendeeId}/paid/mark`,
      { type, paid },
      { harmless: true },
    ),

  updateEventExtraAttendees: ([eventId, attendeeId, type, extra_attendees]: [
    eventId: number,
    attendeeId: number,
    group: ParticipantGroup,
    count: number,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/events/${eventId}/participants/${attendeeId}/extra-attendees`, {
      type,
      extra_attendees,
    }),

  getClientAvailableTickets: ([clientId]: [clientId: number]): Answer<{
    tickets_available: Option[]
  }> => http.get(path`api/v2/manager/events/participants/${clientId}/tickets-available`),

  /** Lets a membership pay the sign-in. */
  updateEventParticipantTicket: ([eventId, clientId, ticket_id]: [
    eventId: number,
    clientId: number,
    ticketId: number,
  ]): Answer<Messages> =>
    http.post(
      path`api/v2/manager/events/${eventId}/participants/${clientId}/ticket`,
      { ticket_id },
      { harmless: true },
    ),
}))
