/*
 * Checks the HTTP requests into which store actions for events, participants, calendars,
 * resources, bookings, trainers and e-mail templates turn their positional arguments. Each row of
 * one table pairs an action with the method, address and body it must produce. The single test at
 * the end hands the action to requestOf and compares the result with the row. Two shared samples,
 * an event body and a list of training terms, feed two rows each, so a change to either affects
 * both.
 */
import { expect, it } from 'vitest'
import { valuesOf } from '@/platform/http'
import { requestOf, type Request } from '../../tests/fakeService'
import { useCustomEmailTemplates } from './custom-email-templates'
import { eventCalendarKeys, useEventCalendars, type EventCalendarBody } from './event-calendars'
import { useEventParticipants } from './event-participants'
import { newEventKeys, templateEventsKeys, useEvents, type EventBody } from './events'
import { reservableKeys, useReservables, type ReservableBody } from './reservables'
import { useReservations } from './reservations'
import { useTrainers } from './trainers'

/**
 * Null and an empty text stand side by side here, so one sample shows which fields get converted:
 * the null deadline must arrive as 0, while the empty price stays '' and '24' and '0' stay texts.
 * In the row that stores an event the zeros are spread after this object, so that deadline: 0
 * replaces the null.
 */
const event = { name: 'Yoga', date_from: '18:00', price: '', deadline: null, login_deadline: '24', public: '0' }
/**
 * The order matters. After the event, the client and the ticket, these eleven values land in
 * price_alternative_id, event_name, date, time_from, duration, price, trainer_id,
 * event_calendar_id, generate_in_advance_days, generate_in_advance_weeks and track_index. So 60
 * becomes the duration and 3 the calendar; an inserted value would shift everything behind it.
 */
const terms = [null, 'Training', '2026-12-22', '18:00', 60, 10, null, 3, [], null, 0] as const

/**
 * Actions are wrapped in functions, so no store is touched while the table is being built. Several
 * rows show a value changing on its way out: an empty sub_calendar_tracks becomes null, 0 extra
 * attendees become null, and the event 'new' gives new_event: 1 where 7 gives 0.
 */
const calls: [does: string, act: () => Promise<unknown>, call: string, body?: object][] = [
  [
    'asks for the events of everybody, without the finished ones',
    () => useEvents().getEvents(['2026-12-01', '2026-12-31', null, null, false]),
    'POST api/v2/manager/events/index/',
    { start: '2026-12-01', end: '2026-12-31', finished_events: null, event_calendar_id: null },
  ],
  [
    'encodes the text by which a client is searched',
    () => useEvents().searchClients(['Žák & syn']),
    'GET api/v2/manager/events/clients/search?&query=%C5%BD%C3%A1k%20%26%20syn',
  ],
  [
    'sends zeros for the empty deadlines and limits of an event, and leaves other empty values as they are',
    () => useEvents().storeEvent(valuesOf(newEventKeys, event as unknown as EventBody)),
    'POST api/v2/manager/events',
    {
      ...event,
      ...{ deadline: 0, client_priority_deadline: 0, minimum_capacity_deadline: 0, max_backups: 0, hide_capacity: 0 },
      ...{ no_ticket_disabled: 0, all_tickets_enabled: 0, enable_card_payments: 0, no_card_disabled: 0 },
    },
  ],
  [
    'changes all events of a template, but not their times',
    () => useEvents().globalEventsUpdateByTemplate([7, ...valuesOf(templateEventsKeys, event as unknown as EventBody)]),
    'POST api/v2/manager/events/templates/7/global-update',
    expect.not.objectContaining({ date_from: '18:00' }),
  ],
  [
    'asks for the participants of one day of a course',
    () => useEventParticipants().getEventParticipants([7, '2026-12-22']),
    'GET api/v2/manager/events/7/participants?date=2026-12-22',
  ],
  [
    'asks for a participant by the kind first, then by the id',
    () => useEventParticipants().getEventParticipant([7, 31, 'non_client']),
    'GET api/v2/manager/events/7/participants/non_client/31',
  ],
  [
    'creates an event with its first participant',
    () => useEventParticipants().storeClient(['new', 31, null, ...terms] as never),
    'POST api/v2/manager/events/new/participants',
    {
      ...{ client: 31, ticket: null, price_alternative_id: null, new_event: 1, event_name: 'Training' },
      ...{ date: '2026-12-22', time_from: '18:00', duration: 60, price: 10, trainer_id: null, event_calendar_id: 3 },
      ...{ generate_in_advance_days: [], generate_in_advance_weeks: null, track_index: 0 },
    },
  ],
  [
    'signs somebody in to an event that exists',
    () => useEventParticipants().storeNonClient([7, 'Ann', 'ann@mail.example', '', '', ...terms] as never),
    'POST api/v2/manager/events/7/ncparticipants/',
    expect.objectContaining({ name: 'Ann', new_event: 0 }),
  ],
  [
    'sends null for a calendar without lines',
    () =>
      useEventCalendars().storeEventCalendar(
        valuesOf(eventCalendarKeys, { name: 'Yoga', sub_calendar_tracks: [] } as unknown as EventCalendarBody),
      ),
    'POST api/v2/manager/event-calendars',
    { name: 'Yoga', sub_calendar_tracks: null },
  ],
  [
    'sends zeros for the empty deadlines of a resource',
    () =>
      useReservables().updateReservable([
        7,
        ...valuesOf(reservableKeys, { name: 'Court', deadline: null, login_deadline: '' } as ReservableBody),
      ]),
    'PUT api/v2/owner/reservables/7',
    { name: 'Court', deadline: 0, login_deadline: 0, enable_card_payments: 0, no_card_disabled: 0 },
  ],
  [
    'sends one schedule for the whole week',
    () => useReservables().updateSettings([7, false, [], [], undefined]),
    'PUT api/v2/owner/reservables/7/settings',
    { show_rest_of_week: null, settings: [], monday_allowed_times: [] },
  ],
  [
    'books for one person, once',
    () => useReservations().reserve([7, 'attendee', null, 'Ann', '', [], null, 0, '2026-12-22', null, null]),
    'POST api/v2/manager/reservables/7/reservations/reserve',
    {
      ...{ client_type: 'attendee', client_id: null, name: 'Ann', email: '', reservations: [], ticket: null },
      ...{ date_format: 'Y-m-d', extra_attendees: null, reservation_date: '2026-12-22' },
      ...{ generate_in_advance_days: null, generate_in_advance_weeks: null },
    },
  ],
  [
    'asks for the trainers without the hidden ones',
    () => useTrainers().getTrainers([false]),
    'GET api/v2/manager/trainers',
  ],
  [
    'sends an empty text for the e-mails of all events',
    () => useCustomEmailTemplates().upsertCustomEmailTemplate(['event', null]),
    'PUT api/v2/owner/custom-email-templates/event',
    { text: '' },
  ],
]

it.each(calls)('%s', async (_does, act, call, body) => {
  // Omit affects the type alone and removes nothing at run time, so a defined headers property
  // would still fail the comparison below.
  const request: Omit<Request, 'headers'> = await requestOf(act)
  // An undefined property counts as a missing one for toEqual, so rows without a body match
  // requests that carry none.
  expect(request).toEqual({ call, body })
})
