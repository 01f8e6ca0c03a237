import { done, refuse, takes, type Routes } from '../calls'
import { reservables } from '../demo/bookables'
import { reservations } from '../demo/reservations'
import { find } from '../lists'
import { cancelReservation, cancelTime, reserve } from '../slots'

const KEYS = `client_type client_id name email reservations ticket date_format extra_attendees reservation_date
  generate_in_advance_days generate_in_advance_weeks`

export default {
  'POST api/v2/manager/reservables/:id/reservations/reserve': takes(KEYS, ({ gym, person, params, body }) => {
    const made = reserve(gym, find(reservables(gym), params.id!), body, person)
    return done(made.length > 1 ? `Booked on ${made.length} days.` : 'Booked.')
  }),

  'DELETE api/v2/manager/reservables/reservations/:id/cancel': ({ gym, person, params }) => {
    cancelReservation(gym, find(reservations(gym), params.id!), person)
    return done('Cancelled.')
  },

  'DELETE api/v2/manager/reservables/reservations/times/:id/cancel': ({ gym, person, params }) => {
    const id = Number(params.id)
    const reservation = reservations(gym).find(({ times }) => times.some((time) => time.id === id))
    if (!reservation) return refuse({ id: ['This record no longer exists.'] }, 404)
    cancelTime(gym, reservation, id, person)
    return done('Cancelled.')
  },
} satisfies Routes
