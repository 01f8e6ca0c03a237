import { backup } from '@/core/database'
import { useLoad } from '@/core/load'
import { useBus } from '@/platform/bus'

/** A list of the device's copy, read again whenever a newer one has been stored. */
export function useOfflinePart<Row>(key: string) {
  const part = useLoad(async () => (await backup.get<Row[]>(key)) ?? [])
  useBus('reloadOfflineBackups', part.load)
  return part
}
