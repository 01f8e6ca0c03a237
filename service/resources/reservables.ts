import { done, numbersOf, takes, type Call, type Routes } from '../calls'
import { choices } from '../classes'
import { emailText, reservables, trainerOf, type Reservable } from '../demo/bookables'
import { scheduleOf, weekdays } from '../demo/schedules'
import type { Gym } from '../gyms'
import { find, named, remove } from '../lists'
import { scheduleRoutes, storeWeek } from '../schedules'
import { activeOn, bookedOn, monthInfo, nameOf, reservationRecord, slotsOn } from '../slots'
import { newId } from '../time'

const KEYS = `name! capacity! vat_amount time_period_multiplier! days_latest_reservation price_for_time_period_multiplier!
  allowed_for deadline login_deadline description shortest_time_period longest_time_period enable_card_payments
  no_card_disabled tickets trainer_id locks notification_emails no_ticket_disabled currency
  maximum_extra_attendees`

const NUMBERS = `capacity time_period_multiplier price_for_time_period_multiplier shortest_time_period
  longest_time_period maximum_extra_attendees vat_amount deadline login_deadline`

function fieldsFrom(gym: Gym, { tickets, locks, ...body }: Call['body']): Omit<Reservable, 'id'> {
  const trainer = trainerOf(gym, body.trainer_id)
  return {
    ...body,
    ...numbersOf(body, NUMBERS),
    allowed_tickets: gym.templates.filter(({ id }) => tickets.includes(id)).map(named),
    locks: choices(gym).locks.filter(({ id }) => locks.includes(id)),
    trainer_id: trainer?.id ?? null,
    trainer: trainer ? { connectable_id: trainer.connectable_id } : null,
  }
}

const reservableOf = ({ gym, params }: Call) => find(reservables(gym), params.id!)

const toggle = (key: 'public' | 'advanced_show') => (call: Call) => {
  const reservable = reservableOf(call)
  reservable[key] = reservable[key] ? 0 : 1
  return done()
}

/** If the days have no times of their own, those of Monday apply to the whole week. */
function updateSettings({ gym, params, body }: Call) {
  const { show_rest_of_week: isPerDay, settings, monday_allowed_times, monday_permanent_occupies } = body
  const monday = { times: monday_allowed_times, permanent_occupies: monday_permanent_occupies }
  const week = [...weekdays.slice(1), weekdays[0]!].map((weekday) => ({ weekday, ...monday }))
  scheduleOf(gym, 'reservable', params.id!).settings = storeWeek(isPerDay ? settings : week)
  find(reservables(gym), params.id!).same_settings_were_used = isPerDay ? 0 : 1
  return done()
}

export default {
  'GET api/v2/manager/reservables': ({ gym }) => ({
    reservables: reservables(gym),
    custom_email_template: emailText(gym, 'reservable'),
    ...choices(gym),
  }),
  'GET api/v2/manager/reservables/sidebar': ({ gym }) => ({ reservables: reservables(gym) }),

  'GET api/v2/manager/reservables/:id/reservations/:date': (call) => {
    const { gym, params } = call
    const reservable = reservableOf(call)
    const booked = bookedOn(gym, reservable.id, params.date!).map((one) => reservationRecord(gym, one))
    return {
      reservations: slotsOn(gym, reservable, params.date!),
      daily_reservations: booked.filter(({ signed_out_at }) => !signed_out_at),
      reservable_attendee_logs: booked
        .filter(({ signed_out_at }) => signed_out_at)
        .map(({ attendee, times, total_price, paid, signed_out_at }) => {
          const { name, email } = 'user' in attendee ? attendee.user : attendee
          return { name, identifier: email ?? name, total_price, paid, signed_out_at, reservation_data: times }
        }),
    }
  },

  'GET api/v2/manager/reservables/reservations/:date': ({ gym, params }) => ({
    reservations: reservables(gym).flatMap((reservable) =>
      activeOn(gym, reservable.id, params.date!).flatMap((reservation) =>
        reservation.times.map(({ time_from, time_to }) => ({
          name: nameOf(gym, reservation),
          category: reservable.name,
          start: time_from.slice(0, 16),
          end: time_to.slice(0, 16),
        })),
      ),
    ),
  }),

  'POST api/v2/manager/reservables/:id/reservations/occupied': takes('date', (call) =>
    monthInfo(call.gym, reservableOf(call), call.body.date),
  ),

  'POST api/v2/manager/reservables/:id/public/switch': toggle('public'),
  'POST api/v2/manager/reservables/:id/show/advanced': toggle('advanced_show'),

  'POST api/v2/owner/reservables': takes(KEYS, ({ gym, body }) => {
    const flags = { public: 0, advanced_show: 0, same_settings_were_used: 1 }
    reservables(gym).push({ ...fieldsFrom(gym, body), ...flags, id: newId() } as Reservable)
    return done('Created')
  }),
  'PUT api/v2/owner/reservables/:id': takes(KEYS, (call) => {
    Object.assign(reservableOf(call), fieldsFrom(call.gym, call.body))
    return done()
  }),
  'DELETE api/v2/owner/reservables/:id': ({ gym, params }) => {
    remove(reservables(gym), params.id!)
    return done('Deleted')
  },

  ...scheduleRoutes('api/v2/owner/reservables', 'reservable'),
  'PUT api/v2/owner/reservables/:id/settings': takes(
    'show_rest_of_week settings monday_allowed_times monday_permanent_occupies?',
    updateSettings,
  ),
} satisfies Routes
