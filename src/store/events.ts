import { defineStore } from 'pinia'
import {
  bodyOf,
  completed,
  http,
  keysOf,
  path,
  type Answer,
  type Messages,
  type Option,
  type Values,
} from '@/platform/http'
import type { FoundClient } from './clients'
import type { Ticket } from './client-tickets'
import type { CustomEmailTemplate } from './custom-email-templates'
import type { EventCalendar } from './event-calendars'
import type { Attachment } from './gyms'

/** What somebody may choose at sign-in instead of the event's own price. */
export interface PriceAlternative {
  /** Missing until it is saved. */
  id?: number
  name: string
  price: number | string
  /** In minutes, in a variable calendar. */
  duration: number | string | null
}

/** The service sends an event's switches as text, or as the number 0 if they were never set. */
export type EventFlag = '0' | '1' | 0

/** The extra fee for each benefit card that is accepted. */
export type BenefitCardFees = Partial<Record<'multisport' | 'up_balansea', string>>

/** The fields of an event and its template that are the same when they are read and saved. */
interface EventTerms {
  capacity: number | string
  /** With fewer sign-ins the event is cancelled. */
  minimum_capacity: number | string
  /** In minutes. */
  duration: number | string
  gender: 'all' | 'men' | 'women'
  /** Who may sign in. */
  allowed: 'all' | 'clients'
  no_ticket_disabled: EventFlag
  all_tickets_enabled: EventFlag
  enable_card_payments: EventFlag
  no_card_disabled: EventFlag
  trainer_id: number | '' | null
  price: number | string
  vat_amount: number | string
  description: string | null
  /** Six hexadecimal digits. They are saved with a "#", but may come without one. */
  color: string
  public: EventFlag
  /** The ids of the doors that open for participants. */
  locks: number[]
  price_alternatives: PriceAlternative[]
  phone_number_settings: 'disabled' | 'allowed' | 'mandatory'
  maximum_extra_attendees: number | string
  client_priority: 'clients' | 'marked_priority_clients' | null
  maximum_prioritized: number | string
  hide_capacity: EventFlag
  event_calendar_id: number | '' | null
  /** What the trainer gets; empty is the whole amount. */
  profit_type: '' | 'percent' | 'percent_default_amount' | 'amount_deduct' | null
  profit_amount: number | string | null
  /** Null is the gym's currency. */
  currency: string | null
  benefit_cards_extra_fees: BenefitCardFees | null
}

const deadlines = ['deadline', 'login_deadline', 'client_priority_deadline', 'minimum_capacity_deadline'] as const
type Deadline = (typeof deadlines)[number]

/** A group class on a day. */
export interface GymEvent
  extends EventTerms, Record<Deadline, string | null>, Record<`${Deadline}_hours`, string | null> {
  id: number
  title: string
  name: string
  /** Date and time, as `date_from`. */
  start: string
  end: string
  date_from: string
  /** The places taken. */
  capacityUsed: number
  maxBackups: number
  /** The ids of the memberships that may pay. */
  allowedTickets: number[]
  multisport_enabled: EventFlag
  up_balansea_enabled: EventFlag
  /** The trainer's name. */
  trainer: string | null
  canceled: boolean | number
  template: boolean | number
  /** It is over. */
  isOld: boolean
  attendee_names: string[]
  /** The line of a variable calendar, from 0. */
  track_index: number | string | null
  type: 'course' | null
  /** "automatic" comes from a repeater; a course's contains "course". */
  generate_type: string | null
  /** The template that it was published from. */
  base_event_id: number | null
}

/** Makes events of a template by itself. */
export interface EventRepeater {
  /** Missing until it is saved. */
  id?: number
  active: boolean
  /** 0 is Sunday. */
  repeat_days: (number | string)[]
  /** "HH:mm"; the service may send seconds, too. */
  time_from: string
  time_to: string
  duration: number | string
  repeat_from: string | null
  active_until: string | null
  /** How many weeks ahead, 1 to 12. */
  max_active_events: number
  /** Null publishes them at once. */
  publish_in_advance_days: number | null
  /** They are signed in to every new event. */
  clients: FoundClient[]
}

/** What events are published from. */
export interface EventTemplate extends GymEvent {
  presentation_photos: Attachment[]
  /** The number of its repeaters. */
  repeaters: number
  event_repeaters: EventRepeater[]
  custom_email_template: CustomEmailTemplate | null
}

/** A client to sign in, with the memberships that could pay. */
export interface EventClient extends FoundClient {
  tickets: Pick<Ticket, 'id' | 'name' | 'type' | 'credit' | 'base_ticket_id'>[]
}

/** An event as it is saved. */
export interface EventBody extends EventTerms, Record<Deadline, string | 0 | null> {
  name: string
  /** "HH:mm" */
  date_from: string
  max_backups: number | string
  tickets: number[]
  /** 0 for a template. */
  final: 0 | 1
  /** Empty for a template. */
  date: string
  base_event_id: number | null | undefined
}

const capacity = ['name', 'capacity', 'minimum_capacity'] as const
const time = ['date_from', 'duration'] as const
const limits = [
  'max_backups',
  'no_ticket_disabled',
  'all_tickets_enabled',
  'enable_card_payments',
  'no_card_disabled',
] as const
const signIn = [
  'gender',
  'allowed',
  ...deadlines,
  ...limits,
  'tickets',
  'trainer_id',
  'price',
  'vat_amount',
  'description',
  'color',
  'public',
] as const
const publishing = ['final', 'date', 'base_event_id'] as const
const choices = ['locks', 'price_alternatives'] as const
const others = [
  'phone_number_settings',
  'maximum_extra_attendees',
  'client_priority',
  'maximum_prioritized',
  'hide_capacity',
  'event_calendar_id',
  'profit_type',
  'profit_amount',
  'currency',
  'benefit_cards_extra_fees',
] as const

/** The keys for a new event, for a changed one, and for all events of a template, in the order of the calls' values. */
export const newEventKeys = keysOf<EventBody>()([...capacity, ...time, ...signIn, ...publishing, ...choices, ...others])
export const eventKeys = keysOf<Omit<EventBody, (typeof publishing)[number]>>()([
  ...capacity,
  ...time,
  ...signIn,
  ...choices,
  ...others,
])
/** All events of a template keep their own times, doors and price alternatives. */
export const templateEventsKeys = keysOf<
  Omit<EventBody, (typeof time)[number] | (typeof publishing)[number] | (typeof choices)[number]>
>()([...capacity, ...signIn, ...others])

/** The service wants a 0 where these are empty. */
export const withZeros = (body: Record<string, unknown>, keys: readonly string[]) => ({
  ...body,
  ...Object.fromEntries(keys.map((key) => [key, body[key] || 0])),
})

const eventBody = (keys: readonly (keyof EventBody)[], values: readonly unknown[]) =>
  withZeros(bodyOf(keys, values), [...deadlines, ...limits, 'hide_capacity'])

export const useEvents = defineStore('events', () => ({
  /** Without a trainer, the events of all trainers. Past ones are included only with `finished`. */
  getEvents: ([start, end, trainerId, event_calendar_id, finished]: [
    start: string,
    end: string,
    trainerId: number | null,
    calendarId: number | null,
    finished: boolean,
  ]): Answer<{ events: GymEvent[] }> =>
    http.post(
      path`api/v2/manager/events/index/${trainerId ?? ''}`,
      {
        start,
        end,
        finished_events: finished || null,
        event_calendar_id,
      },
      { changesNothing: true },
    ),

  getEventTemplates: ([trainerId]: [trainerId: number | null]): Answer<{
    event_templates: EventTemplate[]
    locks: Option[]
    clients: FoundClient[]
    /** The gym's text. If a template has its own text, that one is sent instead. */
    custom_email_template: CustomEmailTemplate | null
    allowedTickets: Option[]
  }> =>
    completed(http.get(path`api/v2/manager/events/templates/${trainerId ?? ''}`), {
      event_templates: [{ presentation_photos: [], event_repeaters: [{ clients: [] }] }],
    }),

  /** All templates exactly as the service has them: `reorder` sends them back whole. */
  getStoredTemplates: (): Answer<{ event_templates: EventTemplate[] }> => http.get('api/v2/manager/events/templates/'),

  getEventCalendars: (): Answer<{ event_calendars: EventCalendar[] }> => http.get('api/v2/manager/events/calendars/'),

  /** How many people are signed in for each day, from 7 days ago to 8 days ahead. */
  getBasicStats: (): Answer<{ stats: number[] }> => http.get('api/v2/owner/events/stats/basic'),

  storeEvent: (values: Values<EventBody, typeof newEventKeys>): Answer<Messages & { event_id: number }> =>
    http.post('api/v2/manager/events', eventBody(newEventKeys, values)),

  updateEvent: ([id, ...values]: [id: number, ...Values<EventBody, typeof eventKeys>]): Answer<Messages> =>
    http.put(path`api/v2/manager/events/${id}`, eventBody(eventKeys, values)),

  /** Changes the template and all coming events that were published from it. */
  globalEventsUpdateByTemplate: ([id, ...values]: [
    templateId: number,
    ...Values<EventBody, typeof templateEventsKeys>,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/events/templates/${id}/global-update`, eventBody(templateEventsKeys, values)),

  cancelEvent: ([id, reason]: [id: number, reason: string]): Answer<Messages> =>
    http.post(path`api/v2/manager/events/${id}/cancel`, { reason }),

  /** The list replaces all repeaters of the template. */
  setRepeater: ([templateId, event_repeaters = []]: [
    templateId: number,
    repeaters?: EventRepeater[],
  ]): Answer<Messages> => http.post(path`api/v2/manager/events/${templateId}/repeater/set`, { event_repeaters }),

  setRepeaterParticipants: ([repeaterId, participants = []]: [
    repeaterId: number,
    clientIds?: number[],
  ]): Answer<Messages> => http.put(path`api/v2/manager/events-repeaters/${repeaterId}/participants`, { participants }),

  changeMultipleStatus: ([selected_action, multiple_checked_events]: [
    action: 'hide' | 'show' | 'delete',
    eventIds: number[],
  ]): Answer<Messages> =>
    http.post('api/v2/manager/events/status/multiple/change', { selected_action, multiple_checked_events }),

  delete: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/manager/events/${id}`),

  reorder: ([items]: [templates: EventTemplate[]]): Answer<Messages> =>
    http.post('api/v2/owner/events/reorder', { items }, { harmless: true }),

  searchClients: ([text]: [text: string]): Answer<EventClient[]> =>
    completed(http.get(path`api/v2/manager/events/clients/search?&query=${text}`), [{ tickets: [] }]),

  /** Moves an event of a variable calendar. */
  updateVariableEvent: ([id, track_index, time_from]: [
    id: number,
    trackIndex: number | null,
    time: string,
  ]): Answer<Messages> => http.put(path`api/v2/manager/events/${id}/variable-event`, { track_index, time_from }),
}))
