import { bus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { isOutage } from '@/core/http'
import { storage } from '@/core/storage'
import { t } from '@/core/texts'
import { useRoot } from '@/store'
import { useBeeps } from '@/store/beeps'
import { reloadUnlessPushed } from './pushed'

const PAUSE = 10_000
const LATEST = 'latestCards'

const underway = new Set<string>()
/** When each card was read: the device knows it, whatever page or window reads the next one. */
const latest = () => storage.getLocal<Record<string, number>>(LATEST) ?? {}
const isRecent = (time = 0) => Math.abs(Date.now() - time) < PAUSE

function remember(card: string, time?: number) {
  const others = Object.entries(latest()).filter(([other, read]) => other !== card && isRecent(read))
  const kept = time ? [...others, [card, time]] : others
  storage.setLocal(LATEST, kept.length ? Object.fromEntries(kept) : null)
}

/**
 * Checks a card's holder in as a reader at the door does, or out. A second read would undo the first, so a card counts
 * once in ten seconds, except after a refusal: without an answer the check-in may stand. `onAccepted` runs before that.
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
    await useBeeps().makeBeep([myGym.uuid, card, method])
    reloadUnlessPushed()
  } catch (error) {
    tellFailure(error)
    if (!isOutage(error)) return remember(card)
  } finally {
    underway.delete(card)
  }
  remember(card, Date.now())
  setTimeout(() => remember(card), PAUSE)
}
