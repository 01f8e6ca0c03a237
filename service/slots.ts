import { checkBarred, payBooking, type Repetition } from './booking'
import { refuse } from './calls'
import { reservables, type Reservable } from './demo/bookables'
import { createReservation, reservations, type BookedTime, type Reservation } from './demo/reservations'
import { scheduleOf, weekdays } from './demo/schedules'
import type { Gym } from './gyms'
import { find } from './lists'
import type { Person } from './people'
import { giveBack } from './refunds'
import { timesOn, weekdayOf } from './schedules'
import { cents, ticketOf } from './till'
import { day, dayOf, daysOn, newId, now, timeOf } from './time'
import { log } from './timeline'

const minutesOf = (time: string) => Number(time.slice(-8, -6)) * 60 + Number(time.slice(-5, -3))
/** An end at midnight is 24:00 of the day, not 0:00. */
const endOf = (time: string) => minutesOf(time) || 24 * 60
const timeText = (minutes: number) =>
  [Math.floor(minutes / 60) % 24, minutes % 60].map((part) => String(part).padStart(2, '0')).join(':')

const isActive = ({ signed_out_at }: Reservation) => !signed_out_at
export const bookedOn = (gym: Gym, reservableId: number, date: string) =>
  reservations(gym).filter(
    ({ reservable_id, times }) =>
      reservable_id === reservableId && times.some((time) => time.time_from.startsWith(date)),
  )
export const activeOn = (gym: Gym, reservableId: number, date: string) =>
  bookedOn(gym, reservableId, date).filter(isActive)

const costOf = ({ price, extra_attendees }: BookedTime) => price * (1 + extra_attendees)
const totalOf = ({ times }: Reservation) => times.reduce((sum, time) => sum + costOf(time), 0)

const attendeeOf = (gym: Gym, { client_id, non_client }: Reservation) => {
  const client = gym.clients.find(({ id }) => id === client_id)
  return client ? { id: client.id, user: client.user } : (non_client ?? { name: 'A former member', email: null })
}
export function nameOf(gym: Gym, reservation: Reservation) {
  const attendee = attendeeOf(gym, reservation)
  return 'user' in attendee ? attendee.user.name : attendee.name
}

/** A booking as the screens read it. */
export const reservationRecord = (gym: Gym, reservation: Reservation) => ({
  ...reservation,
  attendee: attendeeOf(gym, reservation),
  total_price: totalOf(reservation),
  reservable: { name: reservables(gym).find(({ id }) => id === reservation.reservable_id)?.name },
})

/** The slots of a day, without those that are always taken. */
export function slotsOn(gym: Gym, reservable: Reservable, date: string) {
  const schedule = scheduleOf(gym, 'reservable', reservable.id)
  const occupied = schedule.settings.find(({ weekday }) => weekday === weekdays[weekdayOf(date)])?.permanent_occupies
  const length = reservable.time_period_multiplier
  const booked = activeOn(gym, reservable.id, date).flatMap((one) =>
    one.times.map((time) => ({ ...time, name: nameOf(gym, one) })),
  )
  return timesOn(schedule, date)
    .flatMap(({ time_from, time_to, price_for_time_period_multiplier: price }) =>
      Array.from({ length: Math.floor((endOf(time_to) - minutesOf(time_from)) / length) }, (_, index) => ({
        start: minutesOf(time_from) + index * length,
        price: price ?? reservable.price_for_time_period_multiplier,
      })),
    )
    .filter(({ start }) =>
      (occupied ?? []).every((taken) => start < minutesOf(taken.time_from) || start >= endOf(taken.time_to)),
    )
    .sort((a, b) => a.start - b.start)
    .map(({ start, price }) => {
      const within = booked.filter((time) => minutesOf(time.time_from) <= start && start < endOf(time.time_to))
      const reserved_count = within.reduce((sum, { extra_attendees }) => sum + 1 + extra_attendees, 0)
      return {
        time_from: timeText(start),
        time_to: timeText(start + length),
        price,
        past: `${date} ${timeText(start)}` < now().slice(0, 16),
        reserved: reserved_count >= reservable.capacity,
        reserved_count,
        reserved_indexes: within.flatMap(({ index }) => index ?? []),
        reserved_by: within.map(({ name, index }) => ({ name, index })),
        selected: false,
        selected_count: 0,
        selected_indexes: [] as number[],
      }
    })
}
type Slot = ReturnType<typeof slotsOn>[number]

/** The days of a month that have bookings, and those that have free slots. */
export function monthInfo(gym: Gym, reservable: Reservable, date: string) {
  const last = new Date(Number(date.slice(0, 4)), Number(date.slice(5, 7)), 0)
  const days = daysOn([0, 1, 2, 3, 4, 5, 6], `${date.slice(0, 7)}-01`, dayOf(last))
  return {
    occupied_times: days.filter((one) => activeOn(gym, reservable.id, one).length),
    free_times: days.filter(
      (one) => one >= day() && slotsOn(gym, reservable, one).some(({ past, reserved }) => !past && !reserved),
    ),
  }
}

interface Booking extends Repetition {
  client_type: 'client' | 'attendee'
  client_id: number | null
  name: string | null
  email: string | null
  /** A slot stands here once, or once for each chosen place. */
  reservations: Slot[]
  ticket: number | null
  extra_attendees: number | null
  reservation_date: string | null
}

/** Why a slot can't be had any more: another desk, or a member, may have been faster. */
function refusalOf(slot: Slot | undefined, people: number, capacity: number, place: number | undefined) {
  if (!slot) return 'is not offered'
  if (slot.past) return 'is over'
  if (place && slot.reserved_indexes.includes(place)) return `has just been booked by somebody else at place ${place}`
  if (slot.reserved_count + people > capacity)
    return capacity === 1 ? 'has just been booked by somebody else' : 'has fewer free places'
}

/** The chosen slots on a day, refused when one of them can't be had. */
function timesFor(gym: Gym, reservable: Reservable, date: string, chosen: Slot[], extra: number): BookedTime[] {
  const slots = slotsOn(gym, reservable, date)
  return chosen.map(({ time_from, time_to, selected_indexes }, position) => {
    const end = new Date(`${date}T00:00:00`)
    end.setMinutes(endOf(`${time_to}:00`))
    const slot = slots.find((one) => one.time_from === time_from)
    const same = chosen.filter((one) => one.time_from === time_from)
    const index = selected_indexes[chosen.slice(0, position).filter((one) => one.time_from === time_from).length]
    const refusal = refusalOf(slot, same.length * (1 + extra), reservable.capacity, index)
    const day = date.split('-').toReversed().join('.')
    if (refusal) refuse({ reservations: [`${day} ${time_from} ${refusal}. Choose another time.`] })
    return {
      id: newId(),
      time_from: `${date} ${time_from}:00`,
      time_to: timeOf(end),
      price: slot!.price,
      index: index ?? null,
      extra_attendees: extra,
    }
  })
}

export function reserve(gym: Gym, reservable: Reservable, booking: Booking, person: Person) {
  const { client_type, client_id, name, email, reservations: chosen, ticket } = booking
  const extra = booking.extra_attendees ?? 0
  const date = booking.reservation_date ?? day()
  const client = client_type === 'client' ? find(gym.clients, client_id ?? 0) : undefined
  if (!client && !name) refuse({ name: ['This field is required.'] })
  checkBarred(gym, 'reservations', email)
  const count = new Set(chosen.map(({ time_from }) => time_from)).size
  if (count < (reservable.shortest_time_period || 1)) refuse({ reservations: ['The booking is too short.'] })
  if (count > (reservable.longest_time_period || Infinity)) refuse({ reservations: ['The booking is too long.'] })
  if (extra > reservable.maximum_extra_attendees) refuse({ extra_attendees: ['Too many people.'] })

  const until = new Date(`${date}T12:00:00`)
  until.setDate(until.getDate() + 7 * (booking.generate_in_advance_weeks ?? 0))
  const later = daysOn(booking.generate_in_advance_days ?? [], date, dayOf(until)).filter((one) => one !== date)
  const made = [date, ...later].map((one) =>
    createReservation({
      reservable_id: reservable.id,
      client_id: client?.id ?? null,
      non_client: client ? null : { name: name!, email },
      times: timesFor(gym, reservable, one, chosen, extra),
      passcodes: reservable.locks.length ? [{ passcode: String(1000 + (newId() % 9000)), status: 2 }] : [],
    }),
  )
  // A membership pays only the first booking of a series.
  if (client && ticket) {
    const { ticket_id, taken, paid } = payBooking(gym, client.id, ticket, totalOf(made[0]!), chosen.length)
    Object.assign(made[0]!, { ticket_id, taken, paid })
  }
  reservations(gym).push(...made)
  for (const one of made) tell(gym, 'reservation:create', one, one.taken, person)
  return made
}

function tell(gym: Gym, action: string, reservation: Reservation, ticket_change: number, person: Person) {
  const { client_id, reservable_id, times, ticket_id } = reservation
  const reservable_name = reservables(gym).find(({ id }) => id === reservable_id)?.name
  const ticket_name = ticketOf(gym, ticket_id)?.name ?? null
  if (client_id) log(gym, client_id, action, { reservable_name, times, ticket_id, ticket_change, ticket_name }, person)
}

export function cancelReservation(gym: Gym, reservation: Reservation, person: Person) {
  if (!isActive(reservation)) refuse({ id: ['This booking is cancelled already.'] })
  const start = reservation.times[0]!.time_from
  const returned = giveBack(gym, { ...reservation, type: 'reservation', start, price: totalOf(reservation) })
  reservation.signed_out_at = now()
  tell(gym, 'reservation:cancel', reservation, returned, person)
}

/** Gives one slot back, and what it has cost: its price, or one of the entries. */
export function cancelTime(gym: Gym, reservation: Reservation, timeId: number, person: Person) {
  const { times, taken, ticket_id } = reservation
  if (times.length === 1) return cancelReservation(gym, reservation, person)
  const time = find(times, timeId)
  const price = costOf(time)
  const share = ticketOf(gym, ticket_id)?.type === 'credit' ? price : taken / times.length
  const returned = giveBack(gym, { ...reservation, type: 'reservation', start: time.time_from, price, taken: share })
  reservation.taken = cents(taken - share)
  reservation.times = times.filter((one) => one !== time)
  tell(gym, 'reservation:change', reservation, returned, person)
}
