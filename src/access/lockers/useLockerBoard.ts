import { reactive } from 'vue'
import { takeAhead } from '@/core/ahead'
import { bus, useBus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { t } from '@/core/texts'
import { useLockers, type Locker, type LockerBoardGroup } from '@/store/lockers'
import { captionOf, isSameHolder, lockerAt, placeKey, withCheckIn, withLocker, type Place } from './board'

/** The gym's lockers, live. */
export function useLockerBoard() {
  const store = useLockers()
  /** The newest answer as it came: a push can keep it off the board. */
  let answer: LockerBoardGroup[] | undefined
  const board = useLoad(async () => (answer = (await takeAhead('lockers', store.getOccupiedLockers)).data.groups), {
    onFailure: tellFailure,
  })
  /** Lockers with a request under way. */
  const busy = reactive(new Set<string>())

  useBus('reloadLockers', board.load)
  useBus('initItems', board.load)
  useBus('notification:PipNotification', (push) => {
    if (!board.data) return void (board.loading && board.load()) // the answer on its way may not know it yet
    const changed = withCheckIn(board.data, push)
    if (changed !== board.data) board.data = changed
  })

  function put(place: Place, locker: Locker) {
    if (board.data) board.data = withLocker(board.data, place, locker)
  }

  /** Takes a free locker, frees any other; one that a client holds only by force. */
  async function change(place: Place, locker: Locker, isForced = false) {
    const key = placeKey(place)
    const current = () => board.data && lockerAt(board.data, place)
    // The service turns over whatever it finds: one that was freed meanwhile would be taken.
    if (busy.has(key) || (current() === 'free') !== (locker === 'free')) return
    busy.add(key)
    try {
      answer = undefined
      await board.load() // nobody is told what another desk has done by hand
      if (!answer) return
      const found = lockerAt(answer, place)
      if (found === 'free' && locker !== 'free') return
      if (!found || !isSameHolder(found, locker))
        return bus.emit('notifyActionWarning', [[`${captionOf(place)}: ${t('occupied')}`]])
      const { data } = await store.updateLockerNumber([place.column.gender, place.number, place.group.id, isForced])
      put(place, locker === 'free' ? data.locker : 'free')
      bus.emit('reloadOpenReceipts')
      bus.emit('getInGymClients')
    } finally {
      busy.delete(key)
    }
  }

  return { board, busy, put, change }
}
