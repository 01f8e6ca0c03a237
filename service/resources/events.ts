/*
 * Manages classes and the templates they are made from, which share the one list of events(gym)
 * and differ in that a template has no date. Request bodies pass through fieldsFrom before they
 * reach an event, so that creating, editing and updating in bulk store the same kinds of values. A
 * template leads to classes through its repeaters, and a global update finds those classes again
 * by base_event_id. Cancelling and bulk deletion sign people out, while deleting a single class is
 * refused as long as somebody is in it.
 */
import { done, numbersOf, refuse, takes, type Call, type Routes } from '../calls'
import { calendarOf, choices, placesTaken, signOutAll, templateRecord } from '../classes'
import { calendars, emailText } from '../demo/bookables'
import { events } from '../demo/timetable'
import { createEvent, repeat, type GymEvent, type PriceAlternative, type Repeater } from '../events'
import type { Gym } from '../gyms'
import { find, remove } from '../lists'
import { matches } from '../members'
import { counted, sharedTickets, ticketRecord } from '../memberships'
import { day, newId, now } from '../time'

const TERMS = `name! capacity! minimum_capacity gender allowed deadline login_deadline client_priority_deadline
  minimum_capacity_deadline max_backups no_ticket_disabled all_tickets_enabled enable_card_payments no_card_disabled
  tickets trainer_id price! vat_amount description color public phone_number_settings maximum_extra_attendees
  client_priority maximum_prioritized hide_capacity event_calendar_id profit_type profit_amount currency
  benefit_cards_extra_fees`
/**
 * Starting time, duration, locks and price alternatives belong to a single class. The global
 * update takes TERMS alone, so it leaves these as each class has them.
 */
const SINGLE = `${TERMS} date_from! duration! locks price_alternatives`

const NUMBERS =
  'capacity minimum_capacity duration price vat_amount max_backups maximum_extra_attendees maximum_prioritized'
/**
 * Stored as the texts '1' and '0': true, 1 and '1' become '1', while false, 0 and null become '0'.
 */
const flags = [
  'no_ticket_disabled',
  'all_tickets_enabled',
  'enable_card_payments',
  'no_card_disabled',
  'public',
  'hide_capacity',
]

/** The fields of a class from the body of a request, where numbers may be texts, and switches texts or numbers. */
function fieldsFrom(gym: Gym, body: Call['body']): Partial<GymEvent> {
  // The body is spread first, so the converted values win over the raw ones. An empty trainer
  // gives null, and an empty calendar gives the primary one. Price alternatives are touched only
  // if the body has them, and those without an id get one.
  const { trainer_id, event_calendar_id, price_alternatives } = body
  return {
    ...body,
    ...numbersOf(body, NUMBERS),
    ...Object.fromEntries(flags.map((key) => [key, String(Number(body[key]))])),
    trainer_id: Number(trainer_id) || null,
    event_calendar_id: Number(event_calendar_id) || calendars(gym).find((one) => one.default_calendar)!.id,
    ...(price_alternatives && {
      price_alternatives: price_alternatives.map((one: PriceAlternative) => ({ ...one, id: one.id ?? newId() })),
    }),
  }
}

/** Templates are stored among the classes, in the order that staff have chosen. They have no date. */
const templates = (gym: Gym) => events(gym).filter(({ date }) => !date)

/**
 * Serves the paths with and without a trainer. Where the path has none, params.trainer is empty
 * and that condition lets every class through.
 */
function getEvents({ gym, params, body }: Call) {
  const { start, end, finished_events, event_calendar_id } = body
  const found = calendarOf(gym, start, end).filter(
    (event) =>
      (finished_events || !event.isOld) &&
      (!params.trainer || event.trainer_id === Number(params.trainer)) &&
      (!event_calendar_id || event.event_calendar_id === Number(event_calendar_id)),
  )
  return { events: found }
}

const getTemplates = ({ gym, params }: Call) => ({
  event_templates: templates(gym)
    .filter(({ trainer_id }) => !params.trainer || trainer_id === Number(params.trainer))
    .map((template) => templateRecord(gym, template)),
  clients: gym.clients.map(({ id, user }) => ({ id, name: user.name })),
  custom_email_template: emailText(gym, 'event'),
  ...choices(gym),
})

function setRepeaters({ gym, params, body }: Call) {
  const template = find(templates(gym), params.id!)
  // The list is assigned after all repeaters pass the check, so a refusal keeps the old ones.
  // Known ids are kept, and new repeaters get one. The call to repeat must follow, since it is
  // given the template with its new repeaters.
  template.repeaters = body.event_repeaters.map((repeater: Repeater) => {
    if (!repeater.repeat_days.length) refuse({ repeat_days: ['Choose at least one day.'] })
    return { ...repeater, id: repeater.id ?? newId(), duration: Number(repeater.duration) }
  })
  repeat(events(gym), template)
  return done()
}

/**
 * Any action other than 'delete' and 'show' hides the class. The Set keeps a course whose id comes
 * several times from being looked up again after its removal.
 */
function changeMany({ gym, person, body }: Call) {
  const { selected_action: action, multiple_checked_events: ids } = body
  // A course has an entry for each of its days.
  for (const id of new Set<number>(ids)) {
    const event = find(events(gym), id)
    // Day and time joined, as in '2024-06-03 18:00', sort as text in order of time, so they can be
    // compared with now(). Signing out comes before the removal.
    if (action === 'delete') {
      // After a class is over, nobody gets their money back.
      if (`${event.date} ${event.date_from}` > now()) signOutAll(gym, event, person)
      remove(events(gym), id)
    } else event.public = action === 'show' ? '1' : '0'
  }
  return done(`Events changed: ${ids.length}`)
}

export default {
  'POST api/v2/manager/events/index/': takes('start end finished_events? event_calendar_id?', getEvents),
  'POST api/v2/manager/events/index/:trainer': takes('start end finished_events? event_calendar_id?', getEvents),
  'GET api/v2/manager/events/templates/': getTemplates,
  'GET api/v2/manager/events/templates/:trainer': getTemplates,
  'GET api/v2/manager/events/calendars/': ({ gym }) => ({ event_calendars: calendars(gym) }),

  'GET api/v2/owner/events/stats/basic': ({ gym }) => ({
    stats: Array.from({ length: 16 }, (_, index) =>
      events(gym)
        .filter(({ date }) => date === day(index - 7))
        .reduce((sum, event) => sum + placesTaken(event), 0),
    ),
  }),

  'POST api/v2/manager/events': takes(`${SINGLE} final date base_event_id?`, ({ gym, body }) => {
    // Without final the event is stored with no date, which makes it a template even if a day was
    // sent. Taking final out of the rest keeps it from being stored as a field.
    const { final, date, base_event_id = null, ...fields } = body
    if (final && !date) refuse({ date: ['This field is required.'] })
    const event = createEvent({ ...fieldsFrom(gym, fields), date: final ? date : null, base_event_id })
    events(gym).push(event)
    return { ...done('Created'), event_id: event.id }
  }),

  'PUT api/v2/manager/events/:id': takes(SINGLE, ({ gym, params, body }) => {
    // The body has no date, so a class stays on its day and a template stays a template.
    Object.assign(find(events(gym), params.id!), fieldsFrom(gym, body))
    return done()
  }),

  'POST api/v2/manager/events/templates/:id/global-update': takes(TERMS, ({ gym, params, body }) => {
    const template = find(templates(gym), params.id!)
    const fields = fieldsFrom(gym, body)
    // Today's classes are included, even those already over. Earlier ones keep the terms they had.
    const coming = events(gym).filter(({ base_event_id, date }) => base_event_id === template.id && date! >= day())
    // Each event gets its own copy, or a later change to a nested value in one would show in all.
    // The template is updated too but not counted in the answer.
    for (const event of [template, ...coming]) Object.assign(event, structuredClone(fields))
    return done(`Events changed: ${coming.length}`)
  }),

  'POST api/v2/manager/events/:id/cancel': takes('reason', ({ gym, person, params }) => {
    const event = find(events(gym), params.id!)
    // The class stays in the list, marked as cancelled, and repeated sign-ins skip it.
    event.canceled = true
    signOutAll(gym, event, person)
    return done('The event is cancelled.')
  }),

  'DELETE api/v2/manager/events/:id': ({ gym, params }) => {
    const event = find(events(gym), params.id!)
    if (event.signIns.length) refuse({ event: ['Somebody is signed in. Cancel the event instead.'] })
    remove(events(gym), event.id)
    return done('Deleted')
  },

  'POST api/v2/manager/events/:id/repeater/set': takes('event_repeaters', setRepeaters),

  'PUT api/v2/manager/events-repeaters/:id/participants': takes('participants', ({ gym, params, body }) => {
    // The path names only the repeater, so those of all templates are searched.
    const repeater = find(
      templates(gym).flatMap(({ repeaters }) => repeaters),
      params.id!,
    )
    // The name is copied at this moment, so a client renamed later keeps the old name here until
    // the list is sent again.
    repeater.clients = body.participants.map((id: number) => {
      const { user } = find(gym.clients, id)
      return { id: Number(id), name: user.name }
    })
    return done()
  }),

  'POST api/v2/manager/events/status/multiple/change': takes('selected_action multiple_checked_events', changeMany),

  'POST api/v2/owner/events/reorder': takes('items', ({ gym, body }) => {
    // Events missing from items get index -1 and move to the front, in the order they had among
    // themselves.
    const order = body.items.map(({ id }: GymEvent) => id)
    events(gym).sort((a, b) => order.indexOf(a.id) - order.indexOf(b.id))
    return done()
  }),

  'GET api/v2/manager/events/clients/search': ({ gym, query }) =>
    gym.clients
      .filter(matches(query.get('query') ?? ''))
      .slice(0, 20)
      .map(({ id, user, tickets }) => ({
        id,
        name: user.name,
        email: user.email,
        tickets: [...tickets.map((ticket) => ticketRecord(gym, ticket)), ...sharedTickets(gym, id)].map((ticket) => ({
          ...ticket,
          ...counted(ticket),
        })),
      })),

  'PUT api/v2/manager/events/:id/variable-event': takes('track_index time_from', ({ gym, params, body }) => {
    // Moves a class within its day: the track and the starting time change, and the date stays.
    Object.assign(find(events(gym), params.id!), { track_index: body.track_index, date_from: body.time_from })
    return done()
  }),
} satisfies Routes
