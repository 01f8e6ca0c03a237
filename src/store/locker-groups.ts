import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** How the next free locker is picked. */
export type AllocationType = 'random' | 'every_1' | 'every_2' | 'every_3' | 'every_4' | 'every_5'

/** Lockers that are numbered from 1 for each gender. */
export interface LockerGroup {
  id: number
  name: string
  men: number
  women: number
  /** The reserved numbers: a list of texts, as JSON. */
  men_reserved: string | null
  women_reserved: string | null
  /** Used for clients of the franchise's other gyms, and for benefit cards such as MultiSport. */
  default: boolean | number
  /** Reserved lockers are left out of the board. */
  hide_reserved: boolean | number
  allocation_type: AllocationType
}

type LockerGroupValues = [
  name: string,
  men: number | string,
  women: number | string,
  menReserved: (number | string)[],
  womenReserved: (number | string)[],
  isDefault: boolean | number,
  hideReserved: boolean | number,
  allocationType: AllocationType,
]

const groupBody = ([
  name,
  men,
  women,
  menReserved,
  womenReserved,
  isDefault,
  hide_reserved,
  allocation_type,
]: LockerGroupValues) => ({
  name,
  men,
  women,
  men_reserved: menReserved.join(','),
  women_reserved: womenReserved.join(','),
  default: isDefault,
  hide_reserved,
  allocation_type,
})

export const useLockerGroups = defineStore('locker-groups', () => ({
  getLockerGroups: (): Answer<{ locker_groups: LockerGroup[] }> => http.get('api/v2/owner/locker-groups'),

  storeLockerGroup: (values: LockerGroupValues): Answer<Messages> =>
    http.post('api/v2/owner/locker-groups', groupBody(values)),

  updateLockerGroup: ([id, ...values]: [id: number, ...LockerGroupValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/locker-groups/${id}`, groupBody(values)),

  deleteLockerGroup: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/locker-groups/${id}`),
}))
