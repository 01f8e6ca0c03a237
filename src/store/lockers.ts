import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages, type Option } from '@/platform/http'
import type { ProductLine } from './client-activities'

export type Gender = 'man' | 'woman'

/** A locker that a client holds since the check-in, or one with an account of its own. */
export interface TakenLocker {
  id?: number
  client_id?: number | null
  client_name?: string | null
  /** What the client buys during the visit. */
  pip_products?: ProductLine[] | null
  receipt_id?: number | null
  receipt?: { products: ProductLine[] } | null
}

/** "occupied" is taken by hand, without an account. */
export type Locker = 'free' | 'reserved' | 'occupied' | TakenLocker

/** A group as the locker board shows it: its lockers by number. */
export interface LockerBoardGroup {
  id: number
  name: string
  hide_reserved: boolean | number
  menLockers: Record<string, Locker>
  womenLockers: Record<string, Locker>
}

export interface LockerHistoryRecord {
  locker_number: number
  client: { id: number; user: { name: string; gender: Gender } | null } | null
  created_at: string
  /** Set once the client has left. */
  pip_link?: unknown
}

/** Who had the lockers of a group on one day. */
export interface LockerHistoryGroup {
  id: number
  name: string
  /** The records of each locker, by gender and number; an empty list when there are none. */
  pip_lockers: never[] | Record<string, Record<string, LockerHistoryRecord[]>>
}

export const useLockers = defineStore('lockers', () => ({
  getGroups: (): Answer<{ groups: Option[] }> => http.get('api/v2/manager/locker-groups'),

  getOccupiedLockers: (): Answer<{ groups: LockerBoardGroup[] }> =>
    completed(http.get('api/v2/manager/lockers/evidence'), { groups: [{ menLockers: {}, womenLockers: {} }] }),

  getAvailableLockers: ([groupId, gender]: [groupId: number, gender: Gender]): Answer<{
    lockers: number[]
    available_lockers: number[]
  }> => http.get(path`api/v2/manager/locker-groups/${groupId}/lockers/available/${gender}`),

  getHistory: ([date_from]: [date: string]): Answer<{ locker_groups: LockerHistoryGroup[] }> =>
    http.post('api/v2/manager/locker-groups/history', { date_from }, { changesNothing: true }),

  /** Gives a client another locker. */
  updateLocker: ([clientId, locker]: [clientId: number, lockerNumber: number]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/locker`, { locker }, { harmless: true }),

  /** Occupies a free locker, or frees a taken one. A client's locker is freed only with `isForced`. */
  updateLockerNumber: ([gender, number, group, isForced]: [
    gender: Gender,
    number: number,
    groupId: number,
    isForced?: boolean,
  ]): Answer<{ locker: Locker }> =>
    http.put('api/v2/manager/lockers/number', { gender, number, group, force: isForced ? 1 : 0 }, { acts: true }),
}))
