import type { Routes } from '../calls'
import { calendarOf, participants } from '../classes'
import { reservations } from '../demo/reservations'
import { events } from '../demo/timetable'
import { find } from '../lists'
import { clientRecord } from '../members'
import { reservationRecord } from '../slots'
import { day } from '../time'
import { isValid } from '../visits'

/** What reception works with while the service is out of reach. */
export default {
  'GET api/v2/manager/offline-backup/clients': ({ gym }) => ({
    clients: gym.clients
      .filter(({ tickets }) => tickets.some(isValid))
      .map((client) => ({ ...clientRecord(gym, client), name: client.user.name, email: client.user.email })),
  }),

  'GET api/v2/manager/offline-backup/events': ({ gym }) => ({
    events: calendarOf(gym, day(), day(6)).map((event) => ({
      ...event,
      ...participants(gym, find(events(gym), event.id)),
    })),
  }),

  'GET api/v2/manager/offline-backup/reservations': ({ gym }) => ({
    reservations: reservations(gym)
      .filter(({ signed_out_at, times }) => {
        const date = times[0]!.time_from.slice(0, 10)
        return !signed_out_at && day() <= date && date <= day(1)
      })
      .map((reservation) => reservationRecord(gym, reservation)),
  }),
} satisfies Routes
