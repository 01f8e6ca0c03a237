/*
 * Signs people in to classes and out of them, and keeps what is recorded about each sign-in, such
 * as absence, payment and extra attendees. Both sign-in routes build an attendee and pass it to
 * enter, which finds or makes the class, adds the repeats asked for, signs in and then stores new
 * classes. Most later changes go through signInOf, which picks the entry by group and attendee id
 * and hands back the live object, so that setting a field on it is enough.
 */
import { payBooking, returnCredit, type Repetition } from '../booking'
import { done, refuse, takes, type Call, type Routes } from '../calls'
import {
  attendeeId,
  checkSignIn,
  eventRecord,
  isSignedIn,
  participants,
  placesTaken,
  signIn,
  signOut,
  type Attendee,
} from '../classes'
import { calendars } from '../demo/bookables'
import { events } from '../demo/timetable'
import { createEvent, publish, type GymEvent } from '../events'
import type { Gym } from '../gyms'
import { find, named } from '../lists'
import { sharedTickets } from '../memberships'
import { dayOf, daysOn, newId } from '../time'
import { isValid } from '../visits'

const SIGN_IN = `price_alternative_id new_event event_name date time_from duration price trainer_id event_calendar_id
  generate_in_advance_days generate_in_advance_weeks track_index`

/** The class that somebody signs in to: an existing one, one that is made for them, or a new one from a template. */
function eventFor({ gym, params, body }: Call): GymEvent {
  // An event keeps its day in date and its starting time in date_from, so time_from from the body
  // is renamed here.
  const { date, time_from: date_from, track_index, event_calendar_id } = body
  if (!body.new_event) {
    const event = find(events(gym), params.id!)
    // An event with a date is a real class and is used as it is. One without a date is a template,
    // from which a class is published for the chosen day.
    if (event.date) return event
    const alternative = event.price_alternatives.find(({ id }) => id === body.price_alternative_id)
    // Without an alternative, or with one that has no duration, Number gives NaN or 0 and the
    // event's own duration is used.
    const duration = Number(alternative?.duration) || event.duration
    return publish(event, date, { date_from, duration, track_index })
  }
  const { event_name: name, duration, price, trainer_id } = body
  // The keys are those of the body, so each message lands at its own field. A price of 0 is not
  // missing.
  const missing = Object.entries({ event_name: name, date, time_from: date_from, duration, price })
    .filter(([, value]) => value === '' || value === null)
    .map(([key]) => [key, ['This field is required.']])
  if (missing.length) refuse(Object.fromEntries(missing))
  return createEvent({
    name,
    date,
    date_from,
    duration: Number(duration),
    price: Number(price),
    trainer_id,
    track_index,
    event_calendar_id: event_calendar_id ?? calendars(gym)[0]!.id,
  })
}

/** The same class on these weekdays, for so many weeks. Where there is none yet, a new one is made. */
function repetitions(
  gym: Gym,
  event: GymEvent,
  { generate_in_advance_days: days, generate_in_advance_weeks: weeks }: Repetition,
) {
  // All five must be equal for a class to count as the same. Two classes without a template both
  // have null as base_event_id and match on the other four.
  const sameKeys = ['name', 'date_from', 'base_event_id', 'event_calendar_id', 'track_index'] as const
  const existing = events(gym).filter((one) => sameKeys.every((key) => one[key] === event[key]))
  const first = new Date(`${event.date}T12:00:00`)
  const last = new Date(first)
  // The search starts on the day after the class and ends whole weeks after it. For a class on 3
  // June and 2 weeks it covers 4 to 17 June. With no weeks, the end falls before the start.
  first.setDate(first.getDate() + 1)
  last.setDate(last.getDate() + 7 * (weeks ?? 0))
  return daysOn(days ?? [], dayOf(first), dayOf(last)).map(
    (date) => existing.find((one) => one.date === date) ?? publish(event, date),
  )
}

/**
 * The repeats are checked before anybody is signed in, so a refusal there leaves no half-finished
 * series. Each repeat gets its own copy of the attendee, so the entries share no nested object.
 */
function enter(call: Call, attendee: Attendee) {
  const { gym, person, body } = call
  const event = eventFor(call)
  const alternative = event.price_alternatives.find(({ id }) => id === body.price_alternative_id)
  // Cancelled classes and those the person is already in are skipped, and so are not counted in
  // the answer either.
  const repeated = repetitions(gym, event, body).filter((one) => !one.canceled && !isSignedIn(one, attendee))
  for (const one of repeated) checkSignIn(gym, one, attendee)
  signIn(gym, event, attendee, { ticketId: body.ticket, alternative, person })
  // A membership pays only the first class of a series.
  for (const one of repeated) signIn(gym, one, structuredClone(attendee), { alternative, person })
  // Classes found in the list are left out here, or they would stand in it twice. New ones join it
  // only now, after the sign-ins.
  events(gym).push(...[...repeated, event].filter((one) => !events(gym).includes(one)))
  return done(repeated.length ? `Signed in to ${repeated.length + 1} events.` : 'Signed in.')
}

type Group = 'clients' | 'non_clients'

/** Finds who is signed in. The group is needed because a client and somebody else can have the same id. */
function signInOf({ gym, params }: Call, group: Group, attendee: string | null | undefined) {
  const event = find(events(gym), params.id!)
  // With client 7 and non-client 7 in one class, the first comparison tells them apart by whether
  // client_id is set.
  const found = event.signIns.find(
    (one) => Boolean(one.client_id) === (group === 'clients') && attendeeId(one) === Number(attendee),
  )
  return { event, signIn: found ?? refuse({ client: ['This person is not signed in.'] }) }
}

/**
 * Makes the handler for one group. The id comes from the query as client, for non-clients too.
 */
const leave = (group: Group) => (call: Call) => {
  const { event, signIn } = signInOf(call, group, call.query.get('client'))
  signOut(call.gym, event, signIn, call.person)
  return done('Signed out.')
}

export default {
  'GET api/v2/manager/events/:id/participants': ({ gym, params, query }) => {
    const event = find(events(gym), params.id!)
    const date = query.get('date')
    // A course day starts with its date, as in '2024-06-03 18:00:00', so the date alone matches as
    // a prefix. Without a date all days are returned.
    const courses = event.courses.filter(({ date_from }) => !date || date_from.startsWith(date))
    // Somebody who signed out and came back is present again, and so is not listed as signed out.
    const present = new Set(event.signIns.map(attendeeId))
    return {
      event: eventRecord(gym, event),
      ...participants(gym, event),
      signed_out_participants: event.logs.filter((one) => one.signed_out_at && !present.has(one.attendee)),
      event_courses: courses,
    }
  },

  'GET api/v2/manager/events/:id/participants/:kind/:attendee': (call) => {
    const { kind, attendee } = call.params
    const { event, signIn } = signInOf(call, kind === 'client' ? 'clients' : 'non_clients', attendee)
    // If no log is still open, an open entry is made up from the sign-in itself, so that the
    // present stay shows too.
    const logs = event.logs.filter((log) => log.attendee === attendeeId(signIn))
    return {
      attendee_logs: logs.some((log) => !log.signed_out_at)
        ? logs
        : [...logs, { identifier: '', created_at: signIn.created_at, signed_out_at: null }],
    }
  },

  'POST api/v2/manager/events/:id/participants': takes(`client ticket ${SIGN_IN}`, (call) =>
    enter(call, { client_id: call.body.client }),
  ),

  'POST api/v2/manager/events/:id/ncparticipants/': takes(`name! email! phone_number details ${SIGN_IN}`, (call) => {
    const { name, email, phone_number, details } = call.body
    return enter(call, { non_client: { id: newId(), name, email, phone_number, details } })
  }),

  'DELETE api/v2/manager/events/:id/participants': leave('clients'),
  'DELETE api/v2/manager/events/:id/ncparticipants': leave('non_clients'),

  'POST api/v2/manager/events/:id/participants/:attendee/absent/mark': takes('type absent', (call) => {
    signInOf(call, call.body.type, call.params.attendee).signIn.absent = call.body.absent
    return done()
  }),

  'POST api/v2/manager/events/:id/participants/:signIn/absent-in-course/mark': takes(
    'date absent',
    ({ gym, params, body }) => {
      const event = find(events(gym), params.id!)
      // Here the path holds the id of the sign-in entry, not that of the attendee as in the
      // neighbouring routes.
      const { id } = find(event.signIns, params.signIn!)
      const course = event.courses.find(({ date_from }) => date_from.startsWith(body.date))
      if (!course) return refuse({ date: ['The course has no such day.'] })
      // The list names those who were present. The entry is taken out first in either case, so
      // marking somebody present twice still leaves one entry.
      const others = course.attendee_event_course.filter((one) => one.id !== id)
      course.attendee_event_course = body.absent ? others : [...others, { id }]
      return done()
    },
  ),

  'POST api/v2/manager/events/:id/participants/:attendee/paid/mark': takes('type paid', (call) => {
    signInOf(call, call.body.type, call.params.attendee).signIn.paid = call.body.paid
    return done()
  }),

  'POST api/v2/manager/events/:id/participants/:attendee/extra-attendees': takes('type extra_attendees', (call) => {
    const { event, signIn } = signInOf(call, call.body.type, call.params.attendee)
    const extra = Number(call.body.extra_attendees)
    // Only the increase needs free places. Going from 1 extra to 3 needs 2, so with 9 of 10 places
    // taken it is refused.
    if (extra - signIn.extra_attendees > event.capacity - placesTaken(event))
      refuse({ extra_attendees: ['There are not enough free places.'] })
    signIn.extra_attendees = extra
    return done()
  }),

  'GET api/v2/manager/events/participants/:client/tickets-available': ({ gym, params }) => {
    const { id, tickets } = find(gym.clients, params.client!)
    const shared = sharedTickets(gym, id).filter(({ status }) => status === 'active')
    return { tickets_available: [...tickets.filter(isValid), ...shared].map(named) }
  },

  'POST api/v2/manager/events/:id/participants/:client/ticket': takes('ticket_id', (call) => {
    const { signIn } = signInOf(call, 'clients', call.params.client)
    // The new payment comes first, so if it is refused the old one stays. The old credit must go
    // back before the assignment, while signIn still holds the old ticket_id and taken.
    const payment = payBooking(call.gym, signIn.client_id!, call.body.ticket_id, signIn.price)
    returnCredit(call.gym, signIn.ticket_id, signIn.taken)
    Object.assign(signIn, payment)
    return done()
  }),
} satisfies Routes
