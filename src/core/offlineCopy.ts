import dayjs from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import { useRoot } from '@/store'
import { useBackup } from '@/store/backup'
import { bus } from './bus'
import { backup } from './database'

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

const load = (part: CopyPart) => {
  const store = useBackup()
  if (part === 'clients') return store.getOfflineBackupClients().then(({ data }) => data.clients)
  if (part === 'events') return store.getOfflineBackupEvents().then(({ data }) => data.events)
  return store.getOfflineBackupReservations().then(({ data }) => data.reservations)
}

const isFresh = (time: string | null) => {
  const loaded = dayjs(time ?? '', TIME, true)
  return loaded.isValid() && Math.abs(dayjs().diff(loaded, 'minute')) < FRESH_MINUTES
}

/** Takes over the times of the stored copy. A copy of another gym counts as none; what staff wrote down stays. */
export async function openOfflineCopy() {
  const gymId = useRoot().myGym?.id
  if (gymId === undefined) return
  if ((await backup.get('gymId')) !== gymId) {
    for (const part of parts) {
      await backup.set(part, undefined)
      await backup.set(times[part], undefined)
    }
    await backup.set('gymId', gymId)
  }
  for (const part of parts) useBackup()[times[part]] = (await backup.get<string>(times[part])) ?? null
}

/**
 * Loads a part of the copy again when it is old, or when forced. A failed load keeps the older copy. Resolves with
 * whether the part is as new as it should be.
 */
export async function refreshOfflineCopy(part: CopyPart, forced = false): Promise<boolean> {
  const store = useBackup()
  const gymId = useRoot().myGym?.id
  if (!forced && isFresh(store[times[part]])) return true
  store.pendingOfflineBackup++
  try {
    const list = await load(part)
    if (useRoot().myGym?.id !== gymId) return true
    const now = dayjs().format(TIME)
    await backup.set(part, list)
    await backup.set(times[part], now)
    store[times[part]] = now
    bus.emit('reloadOfflineBackups')
    return true
  } catch {
    return false
  } finally {
    store.pendingOfflineBackup--
  }
}
