import { computed, nextTick, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { ownChanges, preventsChange } from '@/platform/http'
import { t } from '@/platform/texts'
import { Refusal } from './failures'
import { useIsShown } from './openTab'
import { isAtWork } from './unsaved'

/** What `useLoad` gives. */
export interface Source {
  load: () => unknown
  renew: () => Promise<unknown>
}

/** Where the records come from that are being edited. */
const sources = new Set<Source>()

/** While `isOpen`, every form loads the records anew before it saves: a colleague may have changed one meanwhile. */
export function useRenewal(isOpen: () => boolean, source: Source) {
  watch(isOpen, (opens) => (opens ? sources.add(source) : sources.delete(source)), { immediate: true })
  onScopeDispose(() => sources.delete(source))
}

/**
 * Loads the edited records anew and resolves once the forms have taken them over; typed values stay. Throws when they
 * can't be loaded. Gives nothing to wait for when no loaded record is edited.
 */
export function renewEdited(own?: Source) {
  const all = new Set(own ? [...sources, own] : sources)
  return all.size ? Promise.all([...all].map((source) => source.renew())).then(() => nextTick()) : undefined
}

/**
 * The record of a list that a dialog edits. A dialog saves all fields at once, so that an old copy would undo what a
 * colleague has changed since. That is why the list is loaded from its `source` again when the dialog opens and before
 * it saves. `edit()` without a record makes a new one.
 *
 * A record can leave the list meanwhile, as when new ones move it to the next page. `elsewhere` loads the rows among which
 * it may be then. If it is nowhere, nothing is saved, and the person reads that.
 */
export function useEdited<Item extends { id: number | null }>(
  rows: () => Item[] | undefined,
  source?: Source,
  elsewhere: (id: number) => Promise<Item[]> = async () => [],
) {
  const isOpen = ref(false)
  const asked = shallowRef<Item>()
  const isAsked = ({ id }: Item) => id === asked.value?.id
  const listed = () => rows()?.find(isAsked)
  /** The row that was last saved here, as it was before. */
  let saved: Item | undefined
  let openedAt = 0
  let presses = 0
  /** The record, if the list doesn't have it, or no longer. */
  const found = shallowRef<Item>()
  const item = computed<Item | undefined>((seen) => {
    const last = [found.value, seen].find((record) => record && isAsked(record))
    return asked.value && (listed() ?? last ?? asked.value)
  })

  async function renew() {
    await source!.renew()
    await nextTick() // the rows can come by a prop
    const id = asked.value?.id
    if (!id || listed()) return
    const others = await elsewhere(id).catch((error) => {
      throw preventsChange(error)
    })
    found.value = others.find(isAsked)
    if (!found.value) throw new Refusal(t('record_gone_meanwhile'))
  }
  if (source) useRenewal(() => isOpen.value && Boolean(asked.value), { load: source.load, renew })
  const isShown = useIsShown()

  return {
    get isOpen() {
      return isOpen.value
    },
    set isOpen(open) {
      isOpen.value = open
      if (!open && [...ownChanges.values()].some((at) => at >= openedAt)) saved = listed()
    },
    get item() {
      return item.value
    },
    async edit(record?: Item) {
      const press = ++presses
      // On a slow line, the list still shows the record as it was before it was saved. What is typed would undo that.
      const isOld = record && saved?.id === record.id && rows()?.includes(saved)
      if (isOld) {
        const wasAtWork = isAtWork() // the list itself may stand in a dialog
        await source?.renew().catch(() => {}) // the list tells the failure
        // Whoever has opened something else meanwhile would type into this dialog.
        if (press !== presses || (isAtWork() && !wasAtWork) || !isShown()) return
      }
      openedAt = Date.now()
      asked.value = record
      found.value = listed() ? undefined : record // or one with its id that was edited before would come back
      isOpen.value = true
      if (record && !isOld) source?.load()
    },
  }
}
