import type { Routes } from '../calls'
import { calendarOf, participants } from '../classes'
import type { TicketType } from '../clients'
import { reservables } from '../demo/bookables'
import { reservations } from '../demo/reservations'
import { events } from '../demo/timetable'
import { beepRequests } from '../demo/visits'
import { beepRecord, beepsOf } from '../desk'
import type { Gym } from '../gyms'
import { find } from '../lists'
import { reservationRecord } from '../slots'
import { day, minutesAgo, now } from '../time'
import { isValid, isWaiting } from '../visits'

const DAY = 24 * 60

/** Memberships that end within a week, or with the next entry. */
const expiring = (gym: Gym, type: TicketType) =>
  gym.clients.flatMap(({ tickets, user }) =>
    tickets
      .filter((ticket) => ticket.type === type && isValid(ticket))
      .filter(({ credit, cost }) => credit <= (type === 'period' ? 7 : cost))
      .map((ticket) => ({ ...ticket, client: { user: { name: user.name } } })),
  )

export default {
  'GET api/v2/manager/dashboard': ({ gym }) => ({
    beeps: beepsOf(gym, ({ created_at }) => created_at > minutesAgo(DAY))
      .slice(0, 20)
      .map((beep) => beepRecord(gym, beep)),
    unfinished_beeps: beepsOf(gym, isWaiting).map((beep) => beepRecord(gym, beep)),
    beep_requests: beepRequests(gym),
  }),

  'GET api/v2/manager/dashboard/misc': ({ gym }) => ({
    latest_events: calendarOf(gym, day(), day(2))
      .filter(({ start, canceled }) => start > now() && !canceled)
      .slice(0, 8)
      .map((event) => ({ ...event, ...participants(gym, find(events(gym), event.id)) })),
    latest_reservations: reservables(gym)
      .map(({ id, name }) => ({
        id,
        name,
        data: reservations(gym)
          .filter(({ reservable_id, times }) => reservable_id === id && times[0]!.time_from > now())
          .slice(0, 5)
          .map((reservation) => reservationRecord(gym, reservation)),
      }))
      .filter(({ data }) => data.length),
    enters_tickets_to_expire: expiring(gym, 'enters'),
    period_tickets_to_expire: expiring(gym, 'period'),
    credit_tickets_to_expire: expiring(gym, 'credit'),
  }),
} satisfies Routes
