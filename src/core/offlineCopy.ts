import dayjs from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import { useBackup } from '@/store/backup'
import { useClients } from '@/store/clients'
import { backup } from './database'
import { isWorthRetrying } from './load'

dayjs.extend(customParseFormat)

const TIME = 'DD.MM.YYYY HH:mm'
const FRESH_MINUTES = 15

const times = {
  clients: 'latestClientsOfflineBackup',
  events: 'latestEventsOfflineBackup',
  reservations: 'latestReservationsOfflineBackup',
} as const

export type CopyPart = keyof typeof times
const parts = Object.keys(times) as CopyPart[]

/** The lists of a part, by the keys that they are stored under. */
const loads: Record<CopyPart, () => Promise<object>> = {
  /** All clients, not only holders of a valid membership: the others come to buy one. */
  async clients() {
    const all = useClients()
      .getAllClients()
      .then(
        ({ data }) => ({ allClients: data.clients }),
        () => ({}), // the older list of all clients stays
      )
    const holders = await useBackup().getOfflineBackupClients()
    return { clients: holders.data.clients, ...(await all) }
  },
  events: async () => ({ events: (await useBackup().getOfflineBackupEvents()).data.events }),
  reservations: async () => ({ reservations: (await useBackup().getOfflineBackupReservations()).data.reservations }),
}

const isFresh = (time: string | null) => {
  const loaded = dayjs(time ?? '', TIME, true)
  return loaded.isValid() && Math.abs(dayjs().diff(loaded, 'minute')) < FRESH_MINUTES
}

/** Reads how old the stored copy is. That of another gym is removed, but not what staff have written down. */
export async function openOfflineCopy() {
  const gymId = useRoot().myGym?.id
  if (gymId === undefined) return
  if ((await backup.get('gymId')) !== gymId) {
    for (const key of [...parts, 'allClients', ...Object.values(times)]) await backup.set(key, undefined)
    await backup.set('gymId', gymId)
  }
  for (const part of parts) useBackup()[times[part]] = (await backup.get<string>(times[part])) ?? null
}

/**
 * Loads a part of the copy again when it is old, or when forced. A failed load keeps the older copy. Resolves with
 * false when it is worth trying again soon.
 */
export async function refreshOfflineCopy(part: CopyPart, forced = false): Promise<boolean> {
  const store = useBackup()
  const gymId = useRoot().myGym?.id
  if (!forced && isFresh(store[times[part]])) return true
  store.pendingOfflineBackup++
  try {
    const lists = await loads[part]()
    if (useRoot().myGym?.id !== gymId) return true
    const now = dayjs().format(TIME)
    for (const [key, list] of Object.entries(lists)) await backup.set(key, list)
    await backup.set(times[part], now)
    store[times[part]] = now
    bus.emit('reloadOfflineBackups')
    return true
  } catch (error) {
    return !isWorthRetrying(error)
  } finally {
    store.pendingOfflineBackup--
  }
}
