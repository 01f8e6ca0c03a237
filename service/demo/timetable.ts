import { createEvent, createSignIn, repeat, type GymEvent } from '../events'
import type { Gym } from '../gyms'
import { perGym } from '../state'
import { at, day, minutesAgo, newId, now, random, timeOf } from '../time'

const timeAfter = (time: string, minutes: number) =>
  timeOf(new Date(new Date(at(0, time)).getTime() + minutes * 60_000)).slice(11, 16)

type Row = [id: number, name: string, times: string, days: number[], fields: Partial<GymEvent>]

const rows: Row[] = [
  [101, 'Spinning', '18:00', [1, 3, 5], { duration: 45, capacity: 16, trainer_id: 11 }],
  [102, 'Evening yoga', '19:15', [2, 4], { color: '#00695C', trainer_id: 12, max_backups: 5, locks: [1] }],
  [103, 'Body pump', '17:00', [1, 4], { color: '#1565C0', duration: 55, capacity: 18, trainer_id: 13, price: 8 }],
  [104, 'Morning HIIT', '06:30', [1, 2, 3, 4, 5], { color: '#EF6C00', duration: 40, capacity: 10, price: 6 }],
  [
    105,
    'Healthy back: strength and stretching for people who sit all day',
    '09:30',
    [2, 5, 6],
    { color: '#6A1B9A', duration: 55, trainer_id: 12, gender: 'women', client_priority: 'clients' },
  ],
  [106, 'Saturday bootcamp', '10:30', [6], { color: '#2E7D32', duration: 90, capacity: 20, trainer_id: 11 }],
  [107, 'Family circuit', '10:00', [0], { color: '#FFD54F', capacity: 15, price: 5, maximum_extra_attendees: 4 }],
  [108, 'Mobility with Simona', '16:00', [2, 4], { color: '#00838F', trainer_id: 3, event_calendar_id: 2 }],
  [109, 'Strong women', '18:30', [1, 3], { color: '#AD1457', trainer_id: 3, event_calendar_id: 2, gender: 'women' }],
  [
    110,
    'Physiotherapy',
    '08:30 10:00 14:30 17:00',
    [1, 2, 3, 4, 5],
    {
      color: '#37474F',
      duration: 30,
      capacity: 1,
      price: 20,
      trainer_id: 2,
      event_calendar_id: 3,
      track_index: 0,
      max_backups: 0,
      maximum_extra_attendees: 0,
      price_alternatives: [
        { id: 1, name: 'First examination', price: 35, duration: 60 },
        { id: 2, name: 'Massage', price: 28, duration: 45 },
      ],
    },
  ],
  [
    111,
    'Coaching',
    '15:00 18:15',
    [1, 3, 5],
    { color: '#4E342E', capacity: 2, price: 25, trainer_id: 3, event_calendar_id: 3, track_index: 1 },
  ],
]

const createTemplate = ([id, name, times, repeat_days, fields]: Row): GymEvent => {
  const starts = times.split(' ')
  const template = createEvent({ id, name, date_from: starts[0], ...fields })
  template.repeaters = starts.map((time_from, index) => ({
    id: id * 10 + index,
    active: true,
    repeat_days,
    time_from,
    time_to: timeAfter(time_from, template.duration),
    duration: template.duration,
    repeat_from: null,
    active_until: null,
    max_active_events: 3,
    publish_in_advance_days: null,
    clients: [],
  }))
  return template
}

const guests = ['Nina Kaššayová', 'Oto Weiss', 'Dávid Maďar', 'Iveta Krajčíová']

/** Signs clients in to a class. Popular ones are full and have substitutes; some people are absent or haven't paid. */
function fill(gym: Gym, event: GymEvent) {
  if (event.date! > day(14) || !gym.clients.length) return // nobody plans so far ahead
  const template = event.base_event_id!
  const offset = Math.round((Date.parse(event.date!) - Date.parse(day())) / 86_400_000)
  const isPast = offset < 0
  const isFull = template === 102
  const chance = (index: number) => random(template * 31 + offset * 7 + index)
  const share = isFull ? 1.2 : (isPast ? 0.5 : 0.25) + chance(0) * 0.4
  const people = Math.min(Math.ceil(event.capacity * share), event.capacity + event.max_backups)
  const members = gym.clients.filter(({ user }) => event.gender !== 'women' || user.gender === 'woman')
  const first = Math.floor(random(template + parseInt(event.date_from)) * members.length)
  event.signIns = Array.from({ length: people }, (_, index) => {
    // Mostly the same people come each time.
    const client = members[(first + index + Math.abs(offset % 2)) % members.length]!
    const isGuest = index % 7 === 5
    const ticket = isGuest || index % 4 === 2 ? undefined : client.tickets[0]
    const backup = index >= event.capacity
    return createSignIn({
      client_id: isGuest ? null : client.id,
      non_client: isGuest
        ? {
            id: newId(),
            name: guests[(first + index) % guests.length]!,
            email: `guest${index}@mail.example`,
            phone_number: index % 2 ? '+421920700100' : null,
            details: 'Comes for the first time',
          }
        : null,
      price: event.price,
      ...(ticket && !backup && { ticket_id: ticket.id, ticket_name: ticket.name }),
      backup,
      paid: !backup && (Boolean(ticket) || (isPast && chance(index) < 0.7)),
      absent: isPast && chance(index + 50) < 0.12,
      extra_attendees: index === 1 && event.capacity > people + 1 ? 1 : 0,
      created_at: minutesAgo(60 * (5 + index * 3) + (isPast ? -offset * 24 * 60 : 0)),
    })
  })
}

const createCourse = (id: number, name: string, first: number, fields: Partial<GymEvent>): GymEvent => {
  const event = createEvent({
    id,
    name,
    date: day(first),
    generate_type: 'course',
    event_calendar_id: 4,
    capacity: 10,
    price: 60,
    ...fields,
  })
  event.courses = [0, 7, 14, 21].map((offset, index) => ({
    id: id * 10 + index,
    date_from: at(first + offset, event.date_from),
    date_to: day(first + offset),
    duration: event.duration,
    attendee_event_course: [],
  }))
  return event
}

/** The classes from three weeks ago to three weeks ahead, and their templates. */
export const events = perGym((gym): GymEvent[] => {
  const templates = rows.map(createTemplate)
  const list = [...templates]
  for (const template of templates) repeat(list, template, day(-21)).forEach((event) => fill(gym, event))

  const coming = (base: number) => list.filter((one) => one.base_event_id === base && one.date! > day())
  Object.assign(coming(103)[0]!, { canceled: true, signIns: [] })
  Object.assign(coming(106)[0]!, { public: '0' })
  const [paidOnline, payingNow] = coming(101)[0]!.signIns
  if (paidOnline && payingNow) {
    Object.assign(paidOnline, {
      ticket_id: null,
      ticket_name: null,
      paid: true,
      stripe_payment_id: `ch_demo${gym.id}899`,
    })
    Object.assign(payingNow, { ticket_id: null, ticket_name: null, paid: false, stripe_payment_id: 'delete' })
  }
  const regulars = gym.clients.slice(4, 5)
  templates[0]!.repeaters[0]!.clients = regulars.map(({ id, user }) => ({ id, name: user.name }))

  const courses = [
    createCourse(201, 'Running school', -7, { date_from: '17:30', color: '#558B2F', trainer_id: 13 }),
    createCourse(202, 'Self-defence for women', 3, { date_from: '18:00', duration: 90, gender: 'women', price: 80 }),
  ]
  for (const course of courses) {
    course.signIns = gym.clients
      .filter(({ user }) => user.gender === 'woman')
      .slice(10, 16)
      .map(({ id }, index) =>
        createSignIn({
          client_id: id,
          price: course.price,
          paid: index % 3 !== 1,
          created_at: at(-9 - index, `1${index}:20`),
        }),
      )
    for (const one of course.courses)
      if (one.date_from < now()) one.attendee_event_course = course.signIns.slice(0, 4).map(({ id }) => ({ id }))
  }
  return [...list, ...courses]
})
