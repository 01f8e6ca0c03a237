import { perGym } from '../state'
import { at, minutesAgo, newId } from '../time'
import { reservables } from './bookables'

export interface BookedTime {
  id: number
  time_from: string
  time_to: string
  price: number
  /** The place, when one was chosen. */
  index: number | null
  extra_attendees: number
}

/** A booking of a resource. It keeps its times when it is cancelled. */
export interface Reservation {
  id: number
  reservable_id: number
  client_id: number | null
  non_client: { name: string; email: string | null } | null
  times: BookedTime[]
  ticket_id: number | null
  /** What the membership paid. */
  taken: number
  paid: boolean
  passcodes: { passcode: string; status: number }[]
  stripe_payment_id: string | null
  created_at: string
  signed_out_at: string | null
}

export const createReservation = (fields: Partial<Reservation>): Reservation => ({
  id: newId(),
  reservable_id: 0,
  client_id: null,
  non_client: null,
  times: [],
  ticket_id: null,
  taken: 0,
  paid: false,
  passcodes: [],
  stripe_payment_id: null,
  created_at: minutesAgo(0),
  signed_out_at: null,
  ...fields,
})

type Row = [reservable: number, offset: number, times: [string, string][], client: number | string, fields?: object]

const rows: Row[] = [
  [1, 0, [['09:00', '10:00']], 3, { paid: true }],
  [1, 0, [['17:00', '18:00']], 9],
  [1, 0, [['18:00', '19:00']], 'Dávid Maďar'],
  [
    1,
    1,
    [
      ['08:00', '09:00'],
      ['09:00', '10:00'],
    ],
    12,
    { paid: true, stripe_payment_id: 'ch_demo1893' },
  ],
  [1, 2, [['15:00', '16:00']], 20],
  [1, -3, [['15:00', '16:00']], 3, { paid: true }],
  [
    2,
    0,
    [
      ['10:00', '11:00'],
      ['11:00', '12:00'],
    ],
    7,
    { passcodes: [{ passcode: '4821', status: 2 }] },
  ],
  [
    2,
    0,
    [
      ['18:00', '19:00'],
      ['19:00', '20:00'],
    ],
    'Oto Weiss',
    { paid: true },
  ],
  [2, 0, [['16:00', '17:00']], 31, { signed_out_at: minutesAgo(95) }],
  [2, 1, [['18:00', '19:00']], 15, { paid: true, passcodes: [{ passcode: '1177', status: 2 }] }],
  [2, 4, [['17:00', '18:00']], 28],
  [
    3,
    0,
    [
      ['18:00', '18:30'],
      ['18:30', '19:00'],
    ],
    22,
    { paid: true, extra_attendees: 1 },
  ],
  [3, 0, [['18:00', '18:30']], 40, { index: 4 }],
  [3, 1, [['19:00', '19:30']], 'Iveta Krajčíová', { index: 2 }],
]

export const reservations = perGym((gym) =>
  (gym.clients.length ? rows : []).map(([reservable_id, offset, times, who, fields = {}], row) => {
    const { index = null, extra_attendees = 0, ...rest } = fields as Partial<BookedTime>
    const price = reservables(gym).find(({ id }) => id === reservable_id)!.price_for_time_period_multiplier
    return createReservation({
      reservable_id,
      ...(typeof who === 'string'
        ? { non_client: { name: who, email: row % 2 ? 'guest@mail.example' : null } }
        : { client_id: gym.clients[who % gym.clients.length]!.id }),
      times: times.map(([from, to]) => ({
        id: newId(),
        time_from: at(offset, from),
        time_to: at(offset, to),
        price,
        index,
        extra_attendees,
      })),
      created_at: minutesAgo(60 * (30 + row * 7)),
      ...rest,
    })
  }),
)
