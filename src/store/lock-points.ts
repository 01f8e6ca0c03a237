/*
 * Sends the requests that list a gym's lock points, change their rules, open them and read their
 * logs. The store holds no state: arguments come as one tuple, become an address and sometimes a
 * body, and the answer goes straight back to the caller. `getLockPoints` also brings the options
 * behind the id lists that `updatePermissions` saves. Weekly times are saved apart from those, one
 * by one, and storing and updating them share `modifierBody`.
 */
import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages, type Option } from '@/platform/http'
import type { MultisportService } from './multisport'

export type LockPointPermission =
  | 'tickets'
  | 'events'
  | 'reservations'
  | 'repeated_entry'
  | 'repeated_event_entry'
  | 'repeated_one_time_entry'
  | 'multisport'
  | 'repeated_multisport_entry'
  | 'entry_available_only_with_event_or_reservation'

/** A weekly time in which a lock point behaves in another way. */
export interface AccessModifier {
  id: number
  name: string | null
  /** "relay" is known, but not offered. */
  action: 'block' | 'recurring_unlock' | 'qr_access_only' | 'relay'
  /** "HH:mm"; a bare number counts the minutes after midnight. */
  time_from: string | number
  time_to: string | number
  /** 0 is Sunday. */
  weekdays: number[]
  /** What the QR code of "qr_access_only" carries. */
  uuid: string | null
}

/** A device of the gym that opens a door or a turnstile by the rules of check-in. */
export interface LockPoint {
  id: number
  name: string
  foreign_id: string | null
  inout: 'in' | 'out'
  permissions: LockPointPermission[] | null
  /** The ids of what opens it; none means all. */
  ticket_unlockables: number[]
  event_unlockables: number[]
  reservable_unlockables: number[]
  /** A MultiSport service. */
  default_multisport_service: string | null
  relay_milliseconds: number
  access_token: { last_used_at: string | null } | null
  access_modifiers: AccessModifier[]
}

/**
 * `inout` is a number here but a word in `LockPoint`, so the two can't be compared directly.
 */
export interface LockPointLog {
  id: number
  /** 1 is in. */
  inout: number
  lock_point: { name: string } | null
  action: 'unlock' | 'block'
  type: string | null
  created_at: string
  /** The class of who or what opened it. */
  handling_type: string | null
  handling_id: number | null
  handling_name: string | null
}

export type LockPointLogFilter = 'client' | 'event' | 'reservation' | 'lock_point:master' | 'lock_point:entry'

/**
 * The order matters: both times are strings, so swapping them still compiles. A time read as a
 * number has to become text first, for example 390 as "06:30".
 */
type ModifierValues = [
  name: string | null,
  action: AccessModifier['action'],
  timeFrom: string,
  timeTo: string,
  weekdays: number[],
]

const modifierBody = ([name, action, time_from, time_to, weekdays]: ModifierValues) => ({
  name,
  action,
  time_from,
  time_to,
  weekdays,
})

export const useLockPoints = defineStore('lock-points', () => ({
  // `permissions` is absent from the template and may be null, so callers have to allow for that.
  getLockPoints: (): Answer<{
    lock_points: LockPoint[]
    available_tickets: Option[]
    available_events: Option[]
    available_reservables: Option[]
    multisport_services: MultisportService[]
  }> =>
    completed(http.get('api/v2/owner/lock-points'), {
      lock_points: [
        {
          ticket_unlockables: [],
          event_unlockables: [],
          reservable_unlockables: [],
          access_modifiers: [{ weekdays: [] }],
        },
      ],
    }),

  // Without a filter the query is left out entirely; with "event" the address ends in
  // `?filter=event`.
  getLockPointLogs: ([date, filter]: [date: string, filter?: LockPointLogFilter | null]): Answer<{
    lock_point_logs: LockPointLog[]
  }> => http.get(path`api/v2/owner/lock-points-logs/${date}` + (filter ? path`?filter=${filter}` : '')),

  /** Makes a new key. It is only in this answer. */
  updateApiKeyForLockPoint: ([id]: [id: number]): Answer<{ plain_text_token: string }> =>
    http.put(path`api/v2/owner/lock-points/${id}/api-key`),

  // A GET that opens the lock rather than reading something, hence `acts`.
  cloudUnlock: ([id]: [id: number]): Answer =>
    http.get(path`api/v2/owner/lock-points/${id}/cloud-unlock`, { acts: true }),

  // The three id lists share one type, so a wrong order compiles and saves ids under the wrong
  // kind. An undefined or empty MultiSport service is sent as null.
  updatePermissions: ([
    id,
    name,
    inout,
    permissions,
    ticket_unlockables,
    event_unlockables,
    reservable_unlockables,
    multisportService,
    relay_milliseconds,
  ]: [
    id: number,
    name: string,
    inout: LockPoint['inout'],
    permissions: LockPointPermission[] | null,
    ticketIds: number[],
    eventIds: number[],
    reservableIds: number[],
    multisportService: string | null | undefined,
    relayMilliseconds: number,
  ]): Answer<Messages> =>
    http.post(path`api/v2/owner/lock-points/${id}/permissions`, {
      name,
      inout,
      permissions,
      ticket_unlockables,
      event_unlockables,
      reservable_unlockables,
      default_multisport_service: multisportService || null,
      relay_milliseconds,
    }),

  storeAccessModifier: ([lockPointId, ...values]: [lockPointId: number, ...ModifierValues]): Answer<Messages> =>
    http.post(path`api/v2/owner/lock-points/${lockPointId}/access-modifiers`, modifierBody(values)),

  // The lock point's id comes before the modifier's: 4, 7 and then the values lead to
  // `lock-points/4/access-modifiers/7`.
  updateAccessModifier: ([lockPointId, id, ...values]: [
    lockPointId: number,
    id: number,
    ...ModifierValues,
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/lock-points/${lockPointId}/access-modifiers/${id}`, modifierBody(values)),

  deleteAccessModifier: ([lockPointId, id]: [lockPointId: number, id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/lock-points/${lockPointId}/access-modifiers/${id}`),
}))
