import { computed, nextTick, onScopeDispose, ref, shallowRef, watch } from 'vue'

/** What `useLoad` gives. */
export interface Source {
  load: () => unknown
  renew: () => Promise<unknown>
}

/** Where the records come from that are being edited. */
const sources = new Set<Source>()

/** While `isOpen`, every form loads the records anew before it saves: a colleague may have changed one meanwhile. */
export function useRenewal(isOpen: () => boolean, source: Source) {
  watch(isOpen, (isSo) => (isSo ? sources.add(source) : sources.delete(source)), { immediate: true })
  onScopeDispose(() => sources.delete(source))
}

/**
 * Resolves when the forms hold what the service has now, beside what was typed there, and throws when it can't be
 * loaded. Nothing to wait for where nothing is edited that was loaded.
 */
export function renewEdited(own?: Source) {
  const all = new Set(own ? [...sources, own] : sources)
  return all.size ? Promise.all([...all].map((source) => source.renew())).then(() => nextTick()) : undefined
}

/**
 * The record of a list that a dialog edits, as it is after the last reload: all its fields are saved at once, and those
 * from before a change would undo it. So the list is loaded from its `source` once more when the dialog opens, for it may
 * be there since the morning, and before it saves. `edit()` without a record makes a new one.
 */
export function useEdited<Item extends { id: number | null }>(rows: () => Item[] | undefined, source?: Source) {
  const isOpen = ref(false)
  const asked = shallowRef<Item>()
  /** One that has left the list, as the page it stood on, stays as it was last seen there. */
  const item = computed<Item | undefined>((seen) => {
    const isAsked = ({ id }: Item) => id === asked.value?.id
    return asked.value && (rows()?.find(isAsked) ?? (seen && isAsked(seen) ? seen : asked.value))
  })
  if (source) useRenewal(() => isOpen.value && Boolean(asked.value), source)

  return {
    get isOpen() {
      return isOpen.value
    },
    set isOpen(open) {
      isOpen.value = open
    },
    get item() {
      return item.value
    },
    edit(one?: Item) {
      asked.value = one
      isOpen.value = true
      if (one) source?.load()
    },
  }
}
