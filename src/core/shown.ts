import { nextTick } from 'vue'
import { bus } from '@/platform/bus'
import { preventsChange } from '@/platform/http'
import { t } from '@/platform/texts'
import { Refusal } from './failures'
import { isSame } from './utilities'

/** Stops a press, and tells what holds now. */
export const changedMeanwhile = (now: string) => new Refusal(`${t('changed_meanwhile')} ${now}`)

/** How many changes a notice names: a colleague may have counted hundreds of products. */
const MOST = 5

/**
 * Call it right before money, entries or places are given or taken: the screen may have been open since the morning,
 * and a colleague may have been quicker. `shown` says in words what the person sees of that: the price, who pays,
 * whether it is paid. It is read, loaded again by `renewals`, and read once more. When the words differ, this throws:
 * nothing is done, the person reads what holds now, all lists load again, and a second press goes through. `shown` gives
 * nothing for a record that no longer exists.
 */
export async function checkShown(shown: () => string[] | undefined, ...renewals: (() => Promise<unknown>)[]) {
  const before = shown() ?? []
  await Promise.all(renewals.map((renew) => renew())).catch((error: unknown) => {
    throw preventsChange(error)
  })
  await nextTick() // until the forms have taken over what was loaded
  const now = shown()
  if (now && isSame([...now].sort(), [...before].sort())) return
  bus.emit('initItems')
  if (!now) throw new Refusal(t('record_gone_meanwhile'))
  const changed = now.filter((words) => !before.includes(words))
  const told = changed.length ? changed : now.length ? now : [t('none')]
  throw changedMeanwhile(told.slice(0, MOST).join(', ') + (told.length > MOST ? ' …' : ''))
}
