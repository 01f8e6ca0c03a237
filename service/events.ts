import { day, daysOn, newId, now } from './time'

/** Somebody's place in a class. */
export interface SignIn {
  id: number
  client_id: number | null
  non_client: { id: number; name: string; email: string; phone_number: string | null; details: string | null } | null
  price: number
  price_alternative_name: string | null
  ticket_id: number | null
  ticket_name: string | null
  /** What the membership paid. */
  taken: number
  extra_attendees: number
  backup: boolean
  paid: boolean
  absent: boolean
  /** The id of the online payment; "delete" while somebody is paying. */
  stripe_payment_id: string | null
  created_at: string
}

interface Log {
  attendee: number
  identifier: string
  created_at: string
  signed_out_at: string | null
}

/** One day of a course. */
export interface Course {
  id: number
  date_from: string
  date_to: string
  duration: number
  attendee_event_course: { id: number }[]
}

export interface Repeater {
  id: number
  active: boolean
  repeat_days: (number | string)[]
  time_from: string
  time_to: string
  duration: number
  repeat_from: string | null
  active_until: string | null
  max_active_events: number
  publish_in_advance_days: number | null
  clients: { id: number; name: string }[]
}

export interface PriceAlternative {
  id: number
  name: string
  price: number | string
  duration: number | string | null
}

/** A class, or the template of classes. The fields that aren't listed are kept as the client sent them. */
export interface GymEvent {
  id: number
  name: string
  /** A template has none. */
  date: string | null
  /** "HH:mm" */
  date_from: string
  duration: number
  capacity: number
  max_backups: number
  price: number
  price_alternatives: PriceAlternative[]
  color: string
  trainer_id: number | null
  event_calendar_id: number
  public: string
  locks: number[]
  tickets: number[]
  base_event_id: number | null
  generate_type: 'automatic' | 'course' | null
  track_index: number | null
  canceled: boolean
  signIns: SignIn[]
  logs: Log[]
  courses: Course[]
  repeaters: Repeater[]
  [field: string]: unknown
}

export const createEvent = (fields: Partial<GymEvent>): GymEvent => ({
  id: newId(),
  name: '',
  date: null,
  date_from: '18:00',
  duration: 60,
  capacity: 12,
  minimum_capacity: 0,
  max_backups: 3,
  price: 7,
  vat_amount: 20,
  price_alternatives: [],
  color: '#E0013F',
  currency: null,
  gender: 'all',
  allowed: 'all',
  phone_number_settings: 'allowed',
  description: '',
  client_priority: null,
  deadline: 2,
  login_deadline: 0,
  client_priority_deadline: 0,
  minimum_capacity_deadline: 0,
  no_ticket_disabled: '0',
  all_tickets_enabled: '1',
  enable_card_payments: '0',
  no_card_disabled: '0',
  public: '1',
  hide_capacity: '0',
  maximum_extra_attendees: 2,
  maximum_prioritized: 0,
  tickets: [],
  locks: [],
  trainer_id: null,
  event_calendar_id: 1,
  profit_type: '',
  profit_amount: '',
  benefit_cards_extra_fees: null,
  base_event_id: null,
  generate_type: null,
  track_index: null,
  canceled: false,
  signIns: [],
  logs: [],
  courses: [],
  repeaters: [],
  ...fields,
})

/** A class from a template, or another one like it. */
export const publish = (from: GymEvent, date: string, fields: Partial<GymEvent> = {}): GymEvent => ({
  ...structuredClone(from),
  id: newId(),
  date,
  base_event_id: from.date ? from.base_event_id : from.id,
  signIns: [],
  logs: [],
  courses: [],
  repeaters: [],
  ...fields,
})

export const createSignIn = (fields: Partial<SignIn>): SignIn => ({
  id: newId(),
  client_id: null,
  non_client: null,
  price: 0,
  price_alternative_name: null,
  ticket_id: null,
  ticket_name: null,
  taken: 0,
  extra_attendees: 0,
  backup: false,
  paid: false,
  absent: false,
  stripe_payment_id: null,
  created_at: now(),
  ...fields,
})

/** Makes the classes of a template's repeaters that aren't there yet. */
export function repeat(events: GymEvent[], template: GymEvent, first = day()): GymEvent[] {
  const made = template.repeaters
    .filter(({ active }) => active)
    .flatMap(({ repeat_days, time_from, duration, max_active_events, repeat_from, active_until, clients }) => {
      const last = [day(max_active_events * 7), active_until || '9999'].sort()[0]!
      const date_from = time_from.slice(0, 5)
      return daysOn(repeat_days, [first, repeat_from || ''].sort()[1]!, last)
        .filter(
          (date) =>
            !events.some(
              (one) => one.base_event_id === template.id && one.date === date && one.date_from === date_from,
            ),
        )
        .map((date) =>
          publish(template, date, {
            date_from,
            duration: Number(duration),
            generate_type: 'automatic',
            signIns: clients.map(({ id }) => createSignIn({ client_id: id, price: template.price })),
          }),
        )
    })
  events.push(...made)
  return made
}
