import { reactive } from 'vue'
import { takeAhead } from '@/core/ahead'
import { tellFailure, useAttempts } from '@/core/failures'
import { useLoad } from '@/core/load'
import { bus, useBus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { useLockers, type Locker } from '@/store/lockers'
import { captionOf, isSameHolder, lockerAt, placeKey, withCheckIn, withLocker, type Place } from './board'

/** Loads the gym's lockers, and follows check-ins and check-outs as they happen. */
export function useLockerBoard() {
  const store = useLockers()
  const board = useLoad(async () => (await takeAhead('lockers', store.getOccupiedLockers)).data.groups, {
    onFailure: tellFailure,
  })
  /** Lockers with a request under way. */
  const busy = reactive(new Set<string>())
  const attempt = useAttempts()

  useBus('reloadLockers', board.load)
  useBus('initItems', board.load)
  useBus('notification:PipNotification', (push) => {
    if (!board.data) return void (board.loading && board.load()) // the answer on its way may lack this check-in
    const changed = withCheckIn(board.data, push)
    if (changed !== board.data) board.data = changed
  })

  function setLocker(place: Place, locker: Locker) {
    if (board.data) board.data = withLocker(board.data, place, locker)
  }

  /** Occupies a free locker, and frees any other. One that a client has is freed only with `isForced`. */
  async function toggleLocker(place: Place, locker: Locker, isForced = false) {
    const key = placeKey(place)
    const current = () => board.data && lockerAt(board.data, place)
    // The service only toggles the locker: if somebody has freed it meanwhile, this would occupy it again.
    if (busy.has(key) || (current() === 'free') !== (locker === 'free')) return
    busy.add(key)
    await attempt(key, async () => {
      await board.renew() // changes that another desk has made by hand are not pushed
      const found = current()
      if (found === 'free' && locker !== 'free') return
      if (!found || !isSameHolder(found, locker))
        return bus.emit('notifyActionWarning', [[`${captionOf(place)}: ${t('occupied')}`]])
      const { data } = await store.updateLockerNumber([place.column.gender, place.number, place.group.id, isForced])
      setLocker(place, locker === 'free' ? data.locker : 'free')
      bus.emit('reloadOpenReceipts')
      bus.emit('getInGymClients')
      bus.emit('getDashboardInfo')
    })
    busy.delete(key)
  }

  return { board, busy, setLocker, toggleLocker }
}
