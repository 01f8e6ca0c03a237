import { tellFailure } from '@/core/failures'
import { bus } from '@/platform/bus'
import { isOutage } from '@/platform/http'
import { storage } from '@/platform/storage'
import { t } from '@/platform/texts'
import { useRoot } from '@/store'
import { useBeeps } from '@/store/beeps'
import { followScan } from './followScan'

const PAUSE = 10_000
const LATEST = 'latestCards'

const underway = new Set<string>()
/** When each card was last read. The device stores it, since the next read may come in another window. */
const latest = () => storage.getLocal<Record<string, number>>(LATEST) ?? {}
const isRecent = (time = 0) => Math.abs(Date.now() - time) < PAUSE

function remember(card: string, time?: number) {
  const others = Object.entries(latest()).filter(([other, read]) => other !== card && isRecent(read))
  const kept = time ? [...others, [card, time]] : others
  storage.setLocal(LATEST, kept.length ? Object.fromEntries(kept) : null)
}

/**
 * Checks a card's holder in or out, as a reader at the door does. A second read would undo the first, so a card counts
 * only once in ten seconds. After a refusal it counts again at once, but not after an outage, since the service may
 * have recorded the check-in. `onAccepted` runs before the request.
 */
export async function readCard(card: string, method?: 'manual', onAccepted = () => {}) {
  const { myGym } = useRoot()
  if (!card || !myGym) return bus.emit('notifyActionError')
  if (underway.has(card) || isRecent(latest()[card]))
    return bus.emit('notifyActionWarning', [[t('card_has_just_been_read')]])
  underway.add(card)
  remember(card, Date.now())
  onAccepted()
  try {
    const request = useBeeps().makeBeep([myGym.uuid, card, method])
    followScan(card, request)
    await request
  } catch (error) {
    tellFailure(error)
    if (!isOutage(error)) return remember(card)
  } finally {
    underway.delete(card)
  }
  remember(card, Date.now())
  setTimeout(() => remember(card), PAUSE)
}
