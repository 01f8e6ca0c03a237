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
import type { ClientUser } from './clients'
import type { CustomEmailTemplate } from './custom-email-templates'
import type { EventCalendarSetting, OverridingSetting, SettingTime } from './event-calendars'
import type { Passcode } from './event-participants'
import { withZeros } from './events'
import type { SidebarInfo } from './gyms'

interface ReservableTerms {
  name: string
  /** Places in one slot. */
  capacity: number | string
  vat_amount: number | string
  /** How long a slot is, in minutes. */
  time_period_multiplier: number | string | undefined
  /** How many days ahead it can be booked. */
  days_latest_reservation: number | string
  /** What a slot costs. */
  price_for_time_period_multiplier: number | string | undefined
  allowed_for: 'all' | 'clients'
  /** Hours before the slot until which a booking can be cancelled. */
  deadline: number | string | null
  /** Hours before the slot until which it can be booked. */
  login_deadline: number | string | null
  description: string | null
  /** In slots. */
  shortest_time_period: number | string
  longest_time_period: number | string
  enable_card_payments: 0 | 1
  no_card_disabled: 0 | 1
  no_ticket_disabled: 0 | 1
  trainer_id: number | '' | null
  notification_emails: string[]
  /** Null is the gym's currency. */
  currency: string | null
  maximum_extra_attendees: number | string
}

/** What can be booked by the slot: a court, a room, a trainer's time. */
export interface Reservable extends ReservableTerms {
  id: number
  /** An empty list means every membership. */
  allowed_tickets: Option[]
  locks: Option[]
  trainer: { connectable_id: number | null } | null
  /** Members can book it. */
  public: boolean | number
  /** The page shows each place of a slot on its own. */
  advanced_show: boolean | number
  /** All days of the week have the same times. */
  same_settings_were_used: boolean | number
}

/** What can be booked, and what it can be set up with. */
export interface ReservablesSetup {
  reservables: Reservable[]
  allowedTickets: Option[]
  locks: Option[]
  /** The gym's text for all of them. */
  custom_email_template: CustomEmailTemplate | null
}

export interface ReservableBody extends ReservableTerms {
  tickets: number[]
  locks: number[]
}

export const reservableKeys = keysOf<ReservableBody>()([
  'name',
  'capacity',
  'vat_amount',
  'time_period_multiplier',
  'days_latest_reservation',
  'price_for_time_period_multiplier',
  'allowed_for',
  'deadline',
  'login_deadline',
  'description',
  'shortest_time_period',
  'longest_time_period',
  'enable_card_payments',
  'no_card_disabled',
  'tickets',
  'trainer_id',
  'locks',
  'notification_emails',
  'no_ticket_disabled',
  'currency',
  'maximum_extra_attendees',
])
type ReservableValues = Values<ReservableBody, typeof reservableKeys>

const reservableBody = (values: ReservableValues) =>
  withZeros(bodyOf(reservableKeys, values), ['deadline', 'login_deadline', 'enable_card_payments', 'no_card_disabled'])

/** When it can be booked, and what a slot costs then. */
export type AllowedTime =
  | { id: number; time_from: string; time_to: string; price_for_time_period_multiplier: number | string }
  | { start: string; end: string; price: number | string }

export interface ReservableSetting extends EventCalendarSetting<AllowedTime> {
  /** Slots that are never offered. */
  permanent_occupies?: SettingTime[]
}

/** A slot of a day, and the places in it that staff have chosen. */
export interface ReservationSlot {
  /** "HH:mm" */
  time_from: string
  time_to: string
  /** Of one place. */
  price: number | string
  past: boolean
  /** It takes no further booking. */
  reserved: boolean
  reserved_count: number
  /** Places from 1 that were chosen one by one. */
  reserved_indexes: number[]
  reserved_by: { name: string; index: number | null }[]
  selected: boolean
  selected_count: number
  selected_indexes: number[]
}

export interface Reservation {
  id: number
  paid: boolean | number
  total_price: number | string
  /** A client has a user. */
  attendee:
    { id: number; user: Pick<ClientUser, 'name' | 'email'> | null } | { name: string; email: string | null } | null
  times: { id: number; time_from: string; time_to: string; extra_attendees: number }[]
  passcodes: Pick<Passcode, 'passcode'>[]
  /** The online payment. */
  stripe_payment_id: string | null
}

/** Who has booked; null once the client was deleted. */
export const personOf = (attendee: Reservation['attendee']) =>
  attendee && 'user' in attendee ? attendee.user : attendee

/** A booking that was cancelled. */
export interface CancelledReservation {
  name: string
  identifier: string
  total_price: number | string
  paid: boolean | number
  signed_out_at: string
  reservation_data: { time_from: string; time_to: string }[]
}

export const useReservables = defineStore('reservables', () => ({
  getReservables: (): Answer<ReservablesSetup> => http.get('api/v2/manager/reservables'),

  getReservablesSidebar: (): Answer<Pick<SidebarInfo, 'reservables'>> => http.get('api/v2/manager/reservables/sidebar'),

  getReservableSettings: ([id]: [id: number]): Answer<{
    /** Empty until they are first set. */
    settings: ReservableSetting[]
    overrided_settings: OverridingSetting<AllowedTime>[]
  }> => http.get(path`api/v2/owner/reservables/${id}/settings`),

  getReservationsForDay: ([id, date]: [id: number, date: string]): Answer<{
    reservations: ReservationSlot[]
    daily_reservations: Reservation[]
    reservable_attendee_logs: CancelledReservation[]
  }> =>
    completed(http.get(path`api/v2/manager/reservables/${id}/reservations/${date}`), {
      reservations: [{ reserved_by: [] }],
      daily_reservations: [{ passcodes: [] }],
    }),

  /** The bookings of all resources; the category is the resource's name. */
  getReservablesWithReservationsForDay: ([date]: [date: string]): Answer<{
    reservations: { name: string; start: string; end: string; category: string }[]
  }> => http.get(path`api/v2/manager/reservables/reservations/${date}`),

  /** The days of the date's month with bookings, and those with free slots. */
  getReservationTimesInfo: ([id, date]: [id: number, date: string]): Answer<{
    occupied_times: string[]
    free_times: string[]
  }> => http.post(path`api/v2/manager/reservables/${id}/reservations/occupied`, { date }, { changesNothing: true }),

  switchPublicReservable: ([id]: [id: number]): Answer<Messages> =>
    http.post(path`api/v2/manager/reservables/${id}/public/switch`),

  changeAdvancedShow: ([id]: [id: number]): Answer<Messages> =>
    http.post(path`api/v2/manager/reservables/${id}/show/advanced`),

  storeReservable: (values: ReservableValues): Answer<Messages> =>
    http.post('api/v2/owner/reservables', reservableBody(values)),

  updateReservable: ([id, ...values]: [id: number, ...ReservableValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/reservables/${id}`, reservableBody(values)),

  /** Each day has its own times, or Monday's hold for the whole week. */
  updateSettings: ([id, isPerDay, settings, monday_allowed_times, monday_permanent_occupies]: [
    id: number,
    isPerDay: boolean,
    settings: ReservableSetting[],
    mondayTimes: AllowedTime[],
    mondayOccupies: SettingTime[] | undefined,
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/reservables/${id}/settings`, {
      show_rest_of_week: isPerDay || null,
      settings,
      monday_allowed_times,
      monday_permanent_occupies,
    }),

  storeOverridingSetting: ([id, date_from, date_to, allowed_times]: [
    id: number,
    from: string,
    to: string | undefined,
    times: AllowedTime[],
  ]): Answer<Messages> =>
    http.post(path`api/v2/owner/reservables/${id}/settings/overriding`, { date_from, date_to, allowed_times }),

  delete: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/reservables/${id}`),

  deleteSetting: ([settingId]: [settingId: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/reservables/settings/${settingId}`),
}))
