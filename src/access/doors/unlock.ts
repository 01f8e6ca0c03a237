import { bus } from '@/platform/bus'
import { isRefusal, statusOf } from '@/platform/http'
import { t, type TextKey } from '@/platform/texts'
import { useDoorAccessLocks, type DoorAccessLock } from '@/store/door-access-locks'

/**
 * Whether the service couldn't reach the lock: it then answers with a refusal or with status 500. Other failures, such
 * as a missing answer or a missing right, say nothing about the lock.
 */
const isOutOfReach = (error: unknown) => isRefusal(error) || statusOf(error) === 500

/** Opens a lock from afar and tells the person how it went. Resolves with whether it has really opened. */
export async function unlock({ id, name }: DoorAccessLock): Promise<boolean> {
  const tellWhyNot = (reason: TextKey) => bus.emit('notifyActionError', [[`${name}: ${t(reason)}`]])
  try {
    const { success, messages } = (await useDoorAccessLocks().unlockDoorAccessLock([id])).data
    if (success) bus.emit('notifyActionSuccess', messages)
    else tellWhyNot('lock_does_not_have_distance_unclock_feature_enabled')
    return Boolean(success)
  } catch (error) {
    if (!isOutOfReach(error)) throw error
    tellWhyNot('lock_is_not_connected_to_wifi')
    return false
  }
}
