import { bus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { isOutage } from '@/core/http'
import { useRoot } from '@/store'
import { useBeeps } from '@/store/beeps'
import { reloadUnlessPushed } from './pushed'

const PAUSE = 10_000

/**
 * Checks cards in as a reader at the door does. A second read would check the member out again, so the same card
 * pauses for ten seconds, except after a refusal: without an answer the check-in may stand.
 */
export function useCardReads(method?: 'manual') {
  const root = useRoot()
  const beeps = useBeeps()
  const pausing = new Set<string>()

  /** Resolves once the service has answered. `onAccepted` runs before that. */
  return async function checkIn(card: string, onAccepted = () => {}) {
    if (!card || !root.myGym || pausing.has(card)) return bus.emit('notifyActionError')
    pausing.add(card)
    onAccepted()
    try {
      await beeps.makeBeep([root.myGym.uuid, card, method])
      reloadUnlessPushed()
    } catch (error) {
      tellFailure(error)
      if (!isOutage(error)) return void pausing.delete(card)
    }
    setTimeout(() => pausing.delete(card), PAUSE)
  }
}
