import type { Gym } from '../gyms'
import { perGym } from '../state'
import { minutesAgo } from '../time'

/** Who leads classes. A trainer who has a staff account has the same id as that person. */
export const trainers = perGym(() =>
  [
    { id: 3, name: 'Simona Kučerová', email: 'trainer@kavoro.example', connectable_id: 3, personal_calendar: true },
    { id: 2, name: 'Martin Hudák', email: 'manager@kavoro.example', connectable_id: 2 },
    { id: 11, name: 'Tomáš Varga', email: 'tomas.varga@mail.example' },
    { id: 12, name: 'Lenka Dobrovodská', email: 'lenka.d@mail.example' },
    { id: 13, name: 'Michal Ferko', email: null },
    { id: 14, name: 'Petra Slezáková', email: 'petra.s@mail.example', deleted_at: minutesAgo(60 * 24 * 40) },
  ].map(({ id, name, email, connectable_id = null, personal_calendar = false, deleted_at = null }) => ({
    id,
    user: { name, email },
    connectable_id,
    personal_calendar,
    deleted_at,
    connectable_type: connectable_id && 'Kavoro\\GymEmployee',
  })),
)

export const trainerOf = (gym: Gym, id: unknown) => trainers(gym).find((trainer) => trainer.id === Number(id))

export interface Calendar {
  id: number
  name: string
  type: 'normal' | 'variable'
  visible: number
  email_notifications: number
  trainer_id: number | null
  intersection_max_attendees: number | null
  closest_reservation_minutes: number | '' | null
  days_latest_reservation: number | string | null
  sub_calendar_tracks: string[] | null
  default_calendar: boolean
}

const calendar = (id: number, name: string, fields: Partial<Calendar> = {}): Calendar => ({
  id,
  name,
  type: 'normal',
  visible: 1,
  email_notifications: 1,
  trainer_id: null,
  intersection_max_attendees: null,
  closest_reservation_minutes: '',
  days_latest_reservation: 14,
  sub_calendar_tracks: null,
  default_calendar: false,
  ...fields,
})

export const calendars = perGym(() => [
  calendar(1, 'Group classes', { default_calendar: true }),
  calendar(2, 'Simona’s classes', { trainer_id: 3 }),
  calendar(3, 'Therapy and coaching', {
    type: 'variable',
    closest_reservation_minutes: 60,
    sub_calendar_tracks: ['Treatment room', 'Gym floor'],
  }),
  calendar(4, 'Courses', { visible: 0, email_notifications: 0 }),
])

/** What members book by the hour. */
export interface Reservable {
  id: number
  name: string
  capacity: number
  /** Minutes of a slot, and its price. */
  time_period_multiplier: number
  price_for_time_period_multiplier: number
  shortest_time_period: number
  longest_time_period: number
  maximum_extra_attendees: number
  allowed_tickets: { id: number; name: string }[]
  locks: { id: number; name: string }[]
  trainer_id: number | null
  trainer: { connectable_id: number | null } | null
  public: number
  advanced_show: number
  same_settings_were_used: number
  [field: string]: unknown
}

const reservable = (id: number, name: string, fields: Partial<Reservable>): Reservable => ({
  id,
  name,
  capacity: 1,
  vat_amount: 20,
  time_period_multiplier: 60,
  price_for_time_period_multiplier: 25,
  days_latest_reservation: 30,
  allowed_for: 'all',
  deadline: 24,
  login_deadline: 1,
  description: '',
  shortest_time_period: 1,
  longest_time_period: 4,
  maximum_extra_attendees: 0,
  currency: '',
  enable_card_payments: 0,
  no_card_disabled: 0,
  no_ticket_disabled: 0,
  notification_emails: [],
  allowed_tickets: [],
  locks: [],
  trainer_id: null,
  trainer: null,
  public: 1,
  advanced_show: 0,
  same_settings_were_used: 1,
  ...fields,
})

/** The first one belongs to the trainer who can sign in to the demo. */
export const reservables = perGym(() => [
  reservable(1, 'Personal training', {
    trainer_id: 3,
    trainer: { connectable_id: 3 },
    notification_emails: ['trainer@kavoro.example'],
    description: 'An hour with Simona. Bring a towel and indoor shoes.',
    same_settings_were_used: 0, // it has no times at weekends
  }),
  reservable(2, 'Squash court', { price_for_time_period_multiplier: 12, locks: [{ id: 2, name: 'Squash court' }] }),
  reservable(3, 'Infrared sauna', {
    capacity: 4,
    time_period_multiplier: 30,
    price_for_time_period_multiplier: 8,
    maximum_extra_attendees: 3,
    advanced_show: 1,
  }),
  reservable(4, 'Badminton hall with four courts, ball machine and changing rooms', { public: 0, capacity: 8 }),
])

/** The gym's own texts in e-mails, by the kind of booking and the record they are for; "event" alone is for all. */
export const emailTexts = perGym((): Record<string, string> => ({
  event: '<p>Please come <strong>ten minutes early</strong>.</p>',
  'event 102': '<p>Mats are here, a blanket is welcome.</p>',
}))

export function emailText(gym: Gym, kind: 'event' | 'reservable', id?: number | string) {
  const text = emailTexts(gym)[id ? `${kind} ${id}` : kind]
  return text ? { text } : null
}

/** Addresses that may not book. */
export const forbiddenEmails = perGym(() => [
  { id: 1, email: 'no.show@mail.example', forbidden_for: ['events', 'reservations'] },
  { id: 2, email: 'late.cancel@mail.example', forbidden_for: ['reservations'] },
])
