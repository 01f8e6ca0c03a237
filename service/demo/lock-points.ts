import { perGym } from '../state'
import { at, minutesAgo, newId, now } from '../time'
import { reservables } from './bookables'
import { events } from './timetable'

interface LockPoint {
  id: number
  name: string
  foreign_id: string
  access_token: { last_used_at: string | null } | null
  access_modifiers: { id: number; uuid: string | null; [field: string]: unknown }[]
  [field: string]: unknown
}

/** A new lock point opens to everybody who may check in. */
export const createLockPoint = (name: string, fields: Partial<LockPoint> = {}): LockPoint => {
  const id = newId()
  return {
    id,
    name,
    foreign_id: `LP-${id}`,
    inout: 'in',
    permissions: ['tickets'],
    relay_milliseconds: 5000,
    ticket_unlockables: [],
    event_unlockables: [],
    reservable_unlockables: [],
    default_multisport_service: null,
    access_token: { last_used_at: null },
    access_modifiers: [],
    ...fields,
  }
}

export const lockPoints = perGym(() => [
  createLockPoint('Turnstile in', {
    id: 1,
    foreign_id: 'LP-1A07',
    relay_milliseconds: 500,
    access_token: { last_used_at: minutesAgo(4) },
    permissions: ['tickets', 'events', 'reservations', 'repeated_entry', 'multisport'],
    access_modifiers: [
      { id: 1, name: 'Cleaning', action: 'block', time_from: 5 * 60, time_to: 6 * 60, weekdays: [1, 4], uuid: null },
      {
        id: 2,
        name: 'Open day',
        action: 'qr_access_only',
        time_from: 9 * 60,
        time_to: 17 * 60,
        weekdays: [0, 6],
        uuid: '9f0c1c52-1a5e-4c7e-8a54-0f2b6f1d7e33',
      },
    ],
  }),
  createLockPoint('Turnstile out', {
    id: 2,
    foreign_id: 'LP-1A08',
    inout: 'out',
    relay_milliseconds: 500,
    access_token: { last_used_at: minutesAgo(11) },
  }),
  createLockPoint('Back entrance from the car park', {
    id: 3,
    foreign_id: 'LP-2C31',
    permissions: null,
    access_token: null,
    ticket_unlockables: [1, 2],
  }),
])

export interface Log {
  id: number
  inout: 0 | 1
  lock_point: { name: string }
  action: 'unlock' | 'block'
  type: string
  created_at: string
  handling_type: string | null
  handling_id: number | null
  handling_name: string | null
}

export const createLog = (fields: Partial<Log>): Log => ({
  id: newId(),
  inout: 1,
  lock_point: { name: 'Turnstile in' },
  action: 'unlock',
  type: 'cloud',
  created_at: now(),
  handling_type: null,
  handling_id: null,
  handling_name: null,
  ...fields,
})

/** What opened a lock point beside the clients' check-ins. */
export const otherLogs = perGym((gym) => {
  const [event, reservable] = [events(gym)[0]!, reservables(gym)[0]!]
  const by = (kind: string, { id, name }: { id: number; name: string }) => ({
    handling_type: `Kavoro\\${kind}`,
    handling_id: id,
    handling_name: name,
  })
  const refused = gym.clients.slice(6, 7)
  return [-2, -1, 0]
    .flatMap((back) => [
      createLog({
        type: 'lock_point:master',
        created_at: at(back, '05:42'),
        ...by('SpecialCard', { id: 7, name: 'Master' }),
      }),
      createLog({
        type: 'employee',
        created_at: at(back, '05:55'),
        ...by('GymEmployee', { id: 2, name: 'Martin Hudák' }),
      }),
      createLog({ type: 'reservation', created_at: at(back, '07:58'), ...by('Reservation', reservable) }),
      createLog({
        type: 'lock_point:entry',
        created_at: at(back, '09:10'),
        ...by('SpecialCard', { id: 1, name: 'Entry 1' }),
      }),
      createLog({ type: 'event', created_at: at(back, '17:50'), ...by('Event', event) }),
      ...refused.map(({ id, user }) =>
        createLog({
          type: 'client',
          action: 'block',
          created_at: at(back, '18:21'),
          ...by('Client', { id, name: user.name }),
        }),
      ),
    ])
    .filter(({ created_at }) => created_at <= now())
})
