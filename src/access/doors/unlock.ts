import { Refusal } from '@/core/failures'
import { bus } from '@/platform/bus'
import { isRefusal, statusOf } from '@/platform/http'
import { t } from '@/platform/texts'
import { useDoorAccessLocks, type DoorAccessLock } from '@/store/door-access-locks'

/**
 * Whether the service couldn't reach the lock: it then answers with a refusal or with status 500. Other failures, such
 * as a missing answer or a missing right, say nothing about the lock.
 */
const isOutOfReach = (error: unknown) => isRefusal(error) || statusOf(error) === 500

/** Opens a lock from afar and tells the person that it went well. Throws unless it has really opened. */
export async function unlock({ id, name }: DoorAccessLock) {
  const { data } = await useDoorAccessLocks()
    .unlockDoorAccessLock([id])
    .catch((error) => {
      throw isOutOfReach(error) ? new Refusal(`${name}: ${t('lock_is_not_connected_to_wifi')}`) : error
    })
  if (!data.success) throw new Refusal(`${name}: ${t('lock_does_not_have_distance_unclock_feature_enabled')}`)
  bus.emit('notifyActionSuccess', data.messages)
}
