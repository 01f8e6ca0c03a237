import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'

/** A kind of check-in after which a lock opens by itself. */
export type UnlockMethod = 'normal' | 'approval' | 'mobile' | 'manual' | 'ttlock'

/** A weekly time in which a lock stays open. */
export interface PassageMode {
  id: number
  /** After midnight. */
  minutes_from: number
  minutes_to: number
  /** 0 is Sunday. */
  weekdays: number[]
}

/** A smart lock, reached through the service. */
export interface DoorAccessLock {
  id: number
  name: string
  /** As "AA:BB:CC:DD:EE:FF/123456". */
  macid: string
  position: number
  auto_unlock_methods: UnlockMethod[]
  passage_modes?: PassageMode[]
}

type LockValues = [name: string, macid: string, position: number | string, autoUnlockMethods: UnlockMethod[]]
type PassageValues = [minutesFrom: number, minutesTo: number, weekdays: number[]]

const lockBody = ([name, macid, position, auto_unlock_methods]: LockValues) => ({
  name,
  macid,
  position,
  auto_unlock_methods,
})
const passageBody = ([minutes_from, minutes_to, weekdays]: PassageValues) => ({ minutes_from, minutes_to, weekdays })

export const useDoorAccessLocks = defineStore('door-access-locks', () => ({
  getDoorAccessLocks: (): Answer<{
    physical_locks: DoorAccessLock[]
    /** The gym's account on the locks' platform. */
    door_access_user: { id: number; username: string } | null
  }> =>
    completed(http.get('api/v2/owner/door-access-locks'), {
      physical_locks: [{ auto_unlock_methods: [], passage_modes: [{ weekdays: [] }] }],
    }),

  /** The refusal may be a single `message`. */
  storeDoorAccessLock: (values: LockValues): Answer<Messages> =>
    http.post('api/v2/owner/door-access-locks', lockBody(values)),

  updateDoorAccessLock: ([id, ...values]: [id: number, ...LockValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/door-access-locks/${id}`, lockBody(values)),

  deleteDoorAccessLock: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/door-access-locks/${id}`),

  /** `success` is false when the lock can't be opened remotely. The call fails when the lock can't be reached. */
  unlockDoorAccessLock: ([id]: [id: number]): Answer<Messages & { success: boolean }> =>
    http.post(path`api/v2/owner/door-access-locks/${id}/unlock`),

  registerDoorAccessUser: ([password]: [password: string]): Answer<Messages> =>
    http.post('api/v2/owner/door-access/users/register', { password }),

  resetDoorAccessUserPassword: ([password]: [password: string]): Answer<Messages> =>
    http.post('api/v2/owner/door-access/users/password-reset', { password }),

  /** Fetches the locks of the gym's account from their platform. */
  synchronizeDoorAccessLocks: (): Answer =>
    http.get('api/v2/owner/door-access/users/locks/synchronize', { acts: true, harmless: true }),

  storeDoorAccessPassageMode: ([lockId, ...values]: [lockId: number, ...PassageValues]): Answer<Messages> =>
    http.post(path`api/v2/owner/door-access-locks/${lockId}/passage-mode`, passageBody(values)),

  updateDoorAccessPassageMode: ([lockId, id, ...values]: [
    lockId: number,
    id: number,
    ...PassageValues,
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/door-access-locks/${lockId}/passage-mode/${id}`, passageBody(values)),

  deleteDoorAccessPassageMode: ([lockId, id]: [lockId: number, id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/door-access-locks/${lockId}/passage-mode/${id}`),
}))
