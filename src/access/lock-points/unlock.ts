import { bus } from '@/platform/bus'
import { useLockPoints, type LockPoint } from '@/store/lock-points'

/** Opens a lock point from afar, and shows a message. */
export async function unlock({ id }: LockPoint) {
  await useLockPoints().cloudUnlock([id])
  bus.emit('notifyActionSuccess')
}
