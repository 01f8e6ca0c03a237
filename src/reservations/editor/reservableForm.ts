import type { useForm } from '@/core/form'
import type { Reservable, ReservableBody } from '@/store/reservables'

export type ReservableForm = ReturnType<typeof useForm<ReservableBody>>

export const newReservable = (): ReservableBody => ({
  name: '',
  capacity: '',
  price_for_time_period_multiplier: undefined,
  vat_amount: 0,
  time_period_multiplier: undefined,
  shortest_time_period: '',
  longest_time_period: '',
  days_latest_reservation: '',
  trainer_id: null,
  description: '',
  allowed_for: 'all',
  maximum_extra_attendees: '',
  deadline: null,
  login_deadline: null,
  tickets: [],
  no_ticket_disabled: 0,
  enable_card_payments: 0,
  no_card_disabled: 0,
  locks: [],
  notification_emails: [],
  currency: '',
})

/** A deadline as its field takes it. The service stores 0 where there is none. */
const hoursOf = (stored: number | string | null) => (Number(stored) ? String(Number(stored)) : null)
const idsOf = (records: { id: number }[] | null) => (records ?? []).map(({ id }) => id)

export const formOf = (record: Reservable): ReservableBody => ({
  ...record,
  vat_amount: Number(record.vat_amount),
  trainer_id: Number(record.trainer_id) || null,
  deadline: hoursOf(record.deadline),
  login_deadline: hoursOf(record.login_deadline),
  tickets: idsOf(record.allowed_tickets),
  locks: idsOf(record.locks),
  notification_emails: record.notification_emails ?? [],
})

/** How long so many slots take, in minutes. */
export const lengthOf = (slots: number | string, minutes: number | string | undefined) =>
  (Number(slots) || 1) * Number(minutes)
