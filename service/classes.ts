/*
 * Turns classes, templates and courses into the records that screens read, and signs people in and
 * out of classes. Signing in first runs the checks, then settles whether the person gets a place
 * or waits as a substitute, takes the payment and writes the logs. Signing out removes the entry,
 * gives credit back, closes the log and may move a substitute up. Both change the event's own
 * lists of sign-ins and logs, and the number of places taken is counted anew from these lists
 * whenever it is needed.
 */
import { pictures } from './attachments'
import { checkBarred, payBooking } from './booking'
import { refuse } from './calls'
import { arrears } from './demo/arrears'
import { emailText, trainerOf } from './demo/bookables'
import { notesOf } from './demo/client-notes'
import { doorLocks } from './demo/door-locks'
import { events } from './demo/timetable'
import { createSignIn, type Course, type GymEvent, type PriceAlternative, type SignIn } from './events'
import type { Gym } from './gyms'
import { named } from './lists'
import type { Person } from './people'
import { giveBack } from './refunds'
import { now, timeOf } from './time'
import { log } from './timeline'

/**
 * Expects a sign-in to have a client or a non-client. The event's log stores this id, and signOut
 * finds the entry to close by it.
 */
export const attendeeId = ({ client_id, non_client }: SignIn) => client_id ?? non_client!.id
const places = ({ extra_attendees }: SignIn) => 1 + extra_attendees
export const placesTaken = ({ signIns }: GymEvent) =>
  signIns.filter(({ backup }) => !backup).reduce((sum, signIn) => sum + places(signIn), 0)

const clientOf = (gym: Gym, id: number | null) => gym.clients.find((client) => client.id === id)
/**
 * The last name is for a sign-in whose client is no longer in the gym's list.
 */
const nameOf = (gym: Gym, { client_id, non_client }: SignIn) =>
  clientOf(gym, client_id)?.user.name ?? non_client?.name ?? 'A former member'

/**
 * Negative minutes go back in time: a deadline of 2 hours before a class at 18:00 gives 16:00.
 * Hours that are missing or 0 mean that there is no deadline, and then its time and its hours are
 * both null.
 */
const later = (start: string, minutes: number) => timeOf(new Date(new Date(start).getTime() + minutes * 60_000))

/** A deadline: its time, and how many hours before the class that is. */
const deadline = (key: string, start: string, hours: unknown) => ({
  [key]: Number(hours) ? later(start, -60 * Number(hours)) : null,
  [`${key}_hours`]: Number(hours) ? String(hours) : null,
})

/** An event or a template as the screens read it; a course as it is on one of its days. */
export function eventRecord(gym: Gym, event: GymEvent, course?: Course) {
  // What is named here stays out of the spread below, so the raw sign-ins and courses don't reach
  // the screens; some of it returns under other names.
  const { signIns, courses, date, max_backups, tickets, canceled, ...fields } = event
  // A template has no date, so today's stands in and its times can still be worked out.
  const date_from = `${date ?? now().slice(0, 10)} ${event.date_from}:00`
  // For a day of a course, start, end and the deadlines follow that day, while the record's
  // date_from stays with the event.
  const start = course?.date_from ?? date_from
  // Durations are in minutes. The end is compared with now() as text to tell whether a class is
  // old, so both have to keep the same format.
  const end = later(start, course?.duration ?? event.duration)
  const fees = event.benefit_cards_extra_fees as Record<string, string> | null
  return {
    ...fields,
    title: event.name,
    date_from,
    start,
    end,
    canceled,
    template: !date,
    isOld: Boolean(date) && end < now(),
    color: event.color.replace('#', ''),
    trainer: trainerOf(gym, event.trainer_id)?.user.name ?? null,
    maxBackups: max_backups,
    allowedTickets: tickets,
    capacityUsed: placesTaken(event),
    attendee_names: signIns.map((signIn) => nameOf(gym, signIn)),
    type: courses.length ? 'course' : null,
    multisport_enabled: fees?.multisport ? '1' : '0',
    up_balansea_enabled: fees?.up_balansea ? '1' : '0',
    ...deadline('deadline', start, event.deadline),
    ...deadline('login_deadline', start, event.login_deadline),
    ...deadline('client_priority_deadline', start, event.client_priority_deadline),
    ...deadline('minimum_capacity_deadline', start, event.minimum_capacity_deadline),
  }
}

/**
 * The fields after the spread replace those of the same name: repeaters becomes a number, and the
 * list itself moves to event_repeaters.
 */
export const templateRecord = (gym: Gym, template: GymEvent) => ({
  ...eventRecord(gym, template),
  presentation_photos: pictures(gym, 'event_promotion', template.id),
  repeaters: template.repeaters.length,
  event_repeaters: template.repeaters,
  custom_email_template: emailText(gym, 'event', template.id),
})

/** What the calendar shows from one day to another: each day of a course is an entry of its own. */
export const calendarOf = (gym: Gym, first: string, last: string) =>
  events(gym)
    .filter(({ date }) => date)
    .flatMap((event) =>
      event.courses.length ? event.courses.map((course) => eventRecord(gym, event, course)) : [eventRecord(gym, event)],
    )
    .filter(({ start }) => first <= start.slice(0, 10) && start.slice(0, 10) <= last)
    .sort((a, b) => a.start.localeCompare(b.start))

/**
 * The code is worked out from the sign-in's id and not stored, so it is the same on each reading
 * and has four digits: id 300 gives 11100, of which 2100 remains, so 3100. Substitutes get none,
 * nor do classes without locks.
 */
function passcodes(event: GymEvent, { id, backup }: SignIn) {
  return event.locks.length && !backup ? [{ passcode: String(1000 + ((id * 37) % 9000)), status: 2 }] : []
}

function pivot(gym: Gym, signIn: SignIn) {
  const { client_id } = signIn
  // Classes before today in which this client has an entry; today's don't count yet. Non-clients
  // have no id to search by, so their counts are 0.
  const former = client_id
    ? events(gym)
        .filter(({ date }) => date && date < now().slice(0, 10))
        .flatMap(({ signIns }) => signIns.filter((one) => one.client_id === client_id))
    : []
  return {
    ...signIn,
    attendee_type: client_id ? 'Kavoro\\Client' : 'Kavoro\\NonClient',
    total_reservations_count: former.length,
    unattended_reservations_count: former.filter(({ absent }) => absent).length,
  }
}

/** Who is signed in, clients and others apart. */
export function participants(gym: Gym, event: GymEvent) {
  // Sign-ins without a known client give an empty list, which flatMap drops. Non-clients are
  // gathered separately below.
  const clients = event.signIns.flatMap((signIn) => {
    const client = clientOf(gym, signIn.client_id)
    if (!client) return []
    const { id, user, categories } = client
    return {
      id,
      user,
      categories,
      arrears: arrears(gym)
        .filter(({ client_id, paid_at }) => client_id === client.id && !paid_at)
        .map(({ amount }) => ({ amount: amount.toFixed(2) })),
      notes: notesOf(gym, client.id),
      passcodes: passcodes(event, signIn),
      pivot: pivot(gym, signIn),
    }
  })
  const non_clients = event.signIns.flatMap((signIn) =>
    signIn.non_client ? { ...signIn.non_client, passcodes: passcodes(event, signIn), pivot: pivot(gym, signIn) } : [],
  )
  return { clients, non_clients }
}

export interface Attendee {
  client_id?: number
  non_client?: SignIn['non_client']
}

/**
 * Recognises clients only, and finds them among the substitutes too. A non-client gives false.
 */
export const isSignedIn = ({ signIns }: GymEvent, { client_id }: Attendee) =>
  signIns.some((one) => client_id && one.client_id === client_id)

/**
 * Not a test for equality, since extra attendees can take the count past the capacity.
 */
const isFull = (event: GymEvent) => placesTaken(event) >= event.capacity

/** Refuses who can't sign in to a class. */
export function checkSignIn(gym: Gym, event: GymEvent, attendee: Attendee) {
  const client = clientOf(gym, attendee.client_id ?? null)
  if (!client && !attendee.non_client) refuse({ client: ['Choose a client.'] })
  if (event.canceled) refuse({ event: ['This event is cancelled.'] })
  if (isSignedIn(event, attendee)) refuse({ client: [`${client!.user.name} is signed in already.`] })
  checkBarred(gym, 'events', client ? client.user.email : attendee.non_client?.email)
  // Substitutes are counted by sign-ins, not by places. With a capacity of 10, max_backups of 2
  // and nobody bringing others, the 13th person is refused; with 0, a full class refuses at once.
  const waiting = event.signIns.filter(({ backup }) => backup).length
  if (isFull(event) && waiting >= event.max_backups)
    refuse({ event: [`This event is full: ${event.name}, ${dayAndTime(event)}.`] })
}

/** Signs somebody in, as a substitute when the class is full. */
export function signIn(
  gym: Gym,
  event: GymEvent,
  attendee: Attendee,
  { ticketId, alternative, person }: { ticketId?: number | null; alternative?: PriceAlternative; person: Person },
) {
  // Has to come before any change, because a refusal is thrown and nothing here is undone.
  checkSignIn(gym, event, attendee)
  const client = clientOf(gym, attendee.client_id ?? null)
  const email = client ? client.user.email : attendee.non_client?.email
  // Has to be settled before the new entry is added, or the entry would count towards its own
  // place.
  const backup = isFull(event)
  // An alternative that costs 0 stays free, as only a missing price falls back to that of the
  // class.
  const price = Number(alternative?.price ?? event.price)
  // A substitute has no place yet, so no membership is charged. Paying comes before the entry is
  // added, so an error thrown there leaves nobody signed in.
  const payment = client && ticketId && !backup ? payBooking(gym, client.id, ticketId, price) : undefined
  const made = createSignIn({
    client_id: client?.id ?? null,
    non_client: attendee.non_client ?? null,
    backup,
    price,
    price_alternative_name: alternative?.name ?? null,
    ...payment,
  })
  event.signIns.push(made)
  const identifier = [nameOf(gym, made), email].filter(Boolean).join(', ')
  // Keeps name and e-mail as they are now, so the entry stays readable after the sign-in is gone.
  // It stays open until signOut fills in signed_out_at.
  event.logs.push({ attendee: attendeeId(made), identifier, created_at: made.created_at, signed_out_at: null })
  if (client) log(gym, client.id, 'event:signup', { ...activity(event, made), backup }, person)
}

/**
 * Gives "2026-12-03" and "18:00" as "03.12.2026 18:00".
 */
const dayAndTime = ({ date, date_from }: GymEvent) => date && `${date.split('-').toReversed().join('.')} ${date_from}`

/**
 * At sign-in the change is what was taken from the membership; signOut passes what was given back,
 * and a 0 from there stays 0.
 */
const activity = (event: GymEvent, { ticket_id, ticket_name, taken }: SignIn, ticket_change = taken) => ({
  event_name: event.name,
  event_info: dayAndTime(event),
  ticket_id,
  ticket_name,
  ticket_change,
})

/** Signs somebody out: credit goes back by the rules of the gym, and the first substitute gets the place. */
export function signOut(gym: Gym, event: GymEvent, signIn: SignIn, person: Person, isByGym = false) {
  // When the gym itself signs somebody out, giveBack gets no start time; signOutAll relies on this
  // for the full return.
  const start = isByGym ? null : `${event.date} ${event.date_from}`
  // The sign-in must be the very object in the list. For a copy indexOf gives -1, and splice would
  // remove the last entry.
  event.signIns.splice(event.signIns.indexOf(signIn), 1)
  const returned = giveBack(gym, { type: 'event', start, ...signIn })
  // Whoever signed in, out and in again has several entries, and the latest belongs to this
  // sign-in. If there is none, a closed one is added, so that the sign-out is still on record.
  const entry = event.logs.findLast(({ attendee }) => attendee === attendeeId(signIn))
  if (entry) entry.signed_out_at = now()
  else
    event.logs.push({
      attendee: attendeeId(signIn),
      identifier: nameOf(gym, signIn),
      created_at: signIn.created_at,
      signed_out_at: now(),
    })
  if (signIn.client_id) log(gym, signIn.client_id, 'event:signout', activity(event, signIn, returned), person)
  // New sign-ins go to the end, so the first substitute has waited longest. At most one moves up
  // for each sign-out, and none if the leaver was a substitute of a class that is still full.
  const next = event.signIns.find(({ backup }) => backup)
  if (next && !event.canceled && placesTaken(event) < event.capacity) next.backup = false
}

/** The gym has cancelled the class, so everybody gets all of it back. */
export function signOutAll(gym: Gym, event: GymEvent, person: Person) {
  // Loops over a copy, because signOut takes entries out of the list and the loop would otherwise
  // skip people. With canceled set beforehand, no substitute moves up in between.
  for (const signIn of [...event.signIns]) signOut(gym, event, signIn, person, true)
}

/** What staff choose from for a class or a resource. */
export const choices = (gym: Gym) => ({
  locks: doorLocks(gym).map(named),
  allowedTickets: gym.templates.map(named),
})
