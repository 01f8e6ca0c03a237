import { perGym } from '../state'

interface DoorLock {
  id: number
  name: string
  macid: string
  position: number
  auto_unlock_methods: string[]
  passage_modes: { id: number; minutes_from: number; minutes_to: number; weekdays: number[] }[]
  /** "local" opens only to a phone beside it. */
  connection: 'online' | 'offline' | 'local'
}

/** The smart locks of a gym's doors. */
export const doorLocks = perGym((): DoorLock[] => [
  {
    id: 1,
    name: 'Main entrance',
    macid: '02:00:00:09:3B:C2/8841201',
    position: 1,
    connection: 'online',
    auto_unlock_methods: ['normal', 'mobile', 'manual'],
    passage_modes: [
      { id: 1, minutes_from: 480, minutes_to: 1020, weekdays: [1, 2, 3, 4, 5] },
      { id: 2, minutes_from: 600, minutes_to: 720, weekdays: [0, 6] },
    ],
  },
  {
    id: 2,
    name: 'Squash court',
    macid: '02:00:00:09:3C:07/8841202',
    position: 2,
    connection: 'offline',
    auto_unlock_methods: [],
    passage_modes: [],
  },
  {
    id: 3,
    name: 'Changing room for women',
    macid: '02:00:00:09:41:9E/8841260',
    position: 3,
    connection: 'local',
    auto_unlock_methods: ['ttlock'],
    passage_modes: [],
  },
])

/** The gym's account on the locks' platform. Only the first gym of the demo has one. */
export const lockPlatform = perGym(({ id, slug }) => ({
  user: id === 1 ? { id, username: `kavoro_${slug}` } : null,
  /** Locks that were added there and are still to be fetched. */
  news: [{ name: 'Storage room', macid: '02:00:00:09:44:31/8841377' }],
}))
