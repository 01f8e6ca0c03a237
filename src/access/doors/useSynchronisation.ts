import { useAction } from '@/core/action'
import { tellChange } from '@/core/changes'
import { useDoorAccessLocks } from '@/store/door-access-locks'

/** Fetches the locks that were added to the gym's account on their platform. */
export function useSynchronisation() {
  const store = useDoorAccessLocks()
  return useAction(async () => {
    await store.synchronizeDoorAccessLocks()
    tellChange('done')
  })
}
