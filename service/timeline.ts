/*
 * Builds the activity timeline of a gym's clients from two kinds of source. Visits, arrears,
 * product orders and earlier membership sales become entries from their own records, while the
 * rest sits in a list per gym that starts with invented history and former event sign-ups. `log`
 * appends to that list and `timeline` reads it back, so both depend on `perGym` returning the same
 * array for a gym. `timeline` then merges the sources, keeps the requested clients and sorts the
 * result.
 */
import type { Beep, Client } from './clients'
import { arrears } from './demo/arrears'
import { events } from './demo/timetable'
import type { Gym } from './gyms'
import { newestFirst } from './lists'
import type { Person } from './people'
import { perGym } from './state'
import { membershipSales } from './till'
import { at, day, dayOf, monthsLater, newId, now } from './time'

/**
 * `action` decides which keys `data` holds. Both logger fields are null where nobody is recorded,
 * as for visits and arrears.
 */
interface Activity {
  id: number
  client_id: number
  action: string
  data: Record<string, unknown>
  created_at: string
  logged_by: string | null
  logged_by_id: number | null
}

/** Who did something: staff by their name, others only as "owner" or "client". */
function loggedBy(gym: Gym, person?: Person | null) {
  // The account at this gym decides, so a manager of another gym isn't named as staff here.
  const type = person?.accounts.find(({ gymId }) => gymId === gym.id)?.type
  const isStaff = type === 'manager' || type === 'trainer'
  return { logged_by: isStaff ? person!.name : person ? 'owner' : 'client', logged_by_id: isStaff ? person!.id : null }
}

/** The entries of the timeline that can't be made from other records. */
const logs = perGym((gym) => [...gym.clients.flatMap(createLog), ...formerSignUps(gym)])

/**
 * Takes events dated before today; undated ones and those of today or later are left out. `logs`
 * can name this constant above its definition because its callback runs on a first call, after the
 * module has loaded.
 */
const formerSignUps = (gym: Gym): Activity[] =>
  events(gym)
    .filter(({ date }) => date && date < day())
    .flatMap(({ name: event_name, signIns }) =>
      signIns.flatMap(({ id, client_id, created_at, backup, ticket_id, ticket_name, taken }) => {
        const data = { event_name, backup, event_info: null, ticket_id, ticket_name, ticket_change: taken }
        const by = { logged_by: 'client', logged_by_id: null }
        // A sign-up without a client belongs in nobody's timeline; the empty array makes `flatMap`
        // drop it.
        return client_id ? [{ id, client_id, action: 'event:signup', data, created_at, ...by }] : []
      }),
    )

/**
 * The memberships that the demo has sold before it starts. They are read once, at the first call: each later sale is
 * written into the timeline by `log`.
 */
export const formerCharges = perGym((gym) =>
  membershipSales(gym).flatMap(({ id, client_id, name, sold_at, evided_by, evided_by_id }): Activity[] => {
    // The expiry is worked out from the sale, as one month after it.
    const data = { template_name: name, expires_at: dayOf(monthsLater(new Date(sold_at), 1)) }
    const by = { logged_by: evided_by.name, logged_by_id: evided_by_id }
    return client_id ? [{ id, client_id, action: 'ticket:charge', data, created_at: sold_at, ...by }] : []
  }),
)

/** Writes into a client's timeline; without a person the client did it. */
export function log(gym: Gym, clientId: number, action: string, data: object, person?: Person | null) {
  // The order of pushing doesn't matter, since `timeline` sorts when it reads. The copy of `data`
  // is shallow, so changes inside nested objects still reach the entry.
  logs(gym).push({
    id: newId(),
    client_id: clientId,
    action,
    data: { ...data },
    created_at: now(),
    ...loggedBy(gym, person),
  })
}

/**
 * Without a membership the id and name are null, but the change itself is kept.
 */
const ticketChange = (client: Client, ticket_change: number) => ({
  ticket_id: client.tickets[0]?.id ?? null,
  ticket_change,
  ticket_name: client.tickets[0]?.name ?? null,
})

/** Invents what happened to a client in the last weeks. One client has an entry of every kind. */
function createLog(client: Client, index: number): Activity[] {
  const ticket_name = client.tickets[0]?.name ?? 'Monthly membership'
  // The other party is the neighbouring id: the next one for the first client, the one before for
  // the rest.
  const other = { client_id: client.id + (index ? -1 : 1), client_name: 'Ján Kováč' }
  const times = [
    { time_from: at(-12, '17:00'), time_to: at(-12, '18:00'), price: 12 },
    { time_from: at(-12, '18:00'), time_to: at(-12, '18:30'), price: 6 },
  ]
  // One object serves three kinds below; their entries get separate copies of its top level at the
  // end.
  const reservation = { reservable_name: 'Squash court', times, ...ticketChange(client, 1) }
  const payment = { type: 'ticket_charge', name: ticket_name, amount: 39, currency: 'EUR' }
  const kinds: [action: string, data: object][] = [
    ['ticket:change', { ticket_name, ticket_credit_from: 10, ticket_credit_to: 4, on_behalf_of: null }],
    ['ticket:paused', { ticket_name, activates_at: day(-11) }],
    ['ticket:activated', { ticket_name }],
    ['card:change', { from: '0042900', to: client.card_number ?? client.uuid }],
    ['reservation:create', reservation],
    ['reservation:change', reservation],
    ['reservation:cancel', reservation],
    ['locker:change', { group_name: 'Fitness', locker_name: 'Fitness', from: 7, to: 12 }],
    ['online_payment:create', payment],
    ['online_payment:refund', payment],
    ['ticket:moved', { ticket_name, direction: index % 2 ? 'from' : 'to', ticket_credit: 12, ...other }],
    ['ticket:shared', { ticket_name, ...other }],
    ['ticket:removed', { ticket_name: 'Single entry', ticket_credit: 0 }],
    ['ticket:expired', { ticket_name }],
    ['event:signout', { event_name: 'Spinning', event_info: null, ...ticketChange(client, 1) }],
  ]
  // Index 1 gets all 15 kinds, the others three. The steps stay distinct modulo 15, so no kind
  // repeats: index 12 takes 12, 17 % 15 = 2 and 21 % 15 = 6.
  const own = index === 1 ? kinds : [0, 5, 9].map((step) => kinds[(index + step) % kinds.length]!)
  // Offsets count days from today. The charge at -30 precedes the rest, which run from -10 to -24
  // for index 1 and stay within -1 to -28 otherwise. Index 3 gets -16, -25 and -6, the last from
  // (15 + 18) % 28 = 5.
  const entries: [offset: number, action: string, data: object][] = [
    [-30, 'ticket:charge', { template_name: ticket_name, expires_at: client.tickets[0]?.expires_at ?? null }],
    ...own.map(([action, data], position): [number, string, object] => [
      index === 1 ? -10 - position : -((index * 5 + position * 9) % 28) - 1,
      action,
      data,
    ]),
  ]
  // Ids of invented entries don't collide while a client has at most 100 of them: client 7 gets
  // 700, 701 and so on. The position also sets the hour, from 10:05 to 19:05, and rotates who
  // logged the entry.
  return entries.map(([offset, action, data], position) => ({
    id: client.id * 100 + position,
    client_id: client.id,
    action,
    data: { ...data },
    created_at: at(offset, `1${position % 10}:05`),
    ...[
      { logged_by: 'Martin Hudák', logged_by_id: 2 },
      { logged_by: 'owner', logged_by_id: null },
      { logged_by: 'client', logged_by_id: null },
    ][position % 3]!,
  }))
}

/**
 * An exit shows as paid if its entry was, because `leave` copies the status. `leave` links both
 * beeps to each other, but here just the exit shows its link.
 */
const visit = (beep: Beep) => ({
  id: beep.id,
  client_id: beep.client_id,
  action: 'pip',
  created_at: beep.created_at,
  data: {
    paid: beep.status === 'active',
    pip_id: beep.pip_id,
    pip_link: beep.inout === 'out' ? beep.pip_link : null,
    ticket: beep.ticket_name,
    foreign_ticket: false,
    ticket_only_check: beep.flags.includes('ticket_only_check'),
    locker_number: beep.locker_number,
    products: beep.products,
    rewards: [],
  },
  logged_by: null,
  logged_by_id: null,
})

/** Everything that clients did and that was done for them, the newest first. */
export function timeline(gym: Gym, clients: Client[] = gym.clients): Activity[] {
  // Beeps come straight from the chosen clients; the other sources cover the whole gym and are
  // narrowed with this set.
  const ids = new Set(clients.map(({ id }) => id))
  const owed = arrears(gym).map(({ id, client_id, amount, paid_at, created_at }) => ({
    id,
    client_id,
    action: 'arrear',
    data: { arrear: amount, paid: Boolean(paid_at) },
    created_at,
    logged_by: null,
    logged_by_id: null,
  }))
  // An order without a client gets through here despite the `!` and is dropped by the filter
  // below, as the set holds client ids alone.
  const bought = gym.orders.map(({ id, connectable_id, items, sold_at, evided_by, evided_by_id }) => ({
    id,
    client_id: connectable_id!,
    action: 'products',
    created_at: sold_at,
    data: {
      products: items.map(({ name, pivot }) => ({
        name,
        count: pivot.quantity,
        price: pivot.price,
        discount: pivot.discount_percent,
      })),
    },
    logged_by: evided_by.name,
    logged_by_id: evided_by_id,
  }))
  // The spread makes a new array, so sorting in place leaves the stored logs in their order.
  return [
    ...clients.flatMap(({ beeps }) => beeps.map(visit)),
    ...[...owed, ...bought, ...formerCharges(gym), ...logs(gym)].filter(({ client_id }) => ids.has(client_id)),
  ].sort(newestFirst)
}
