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
 */
export function useEdited<Item extends { id: number | null }>(rows: () => Item[] | undefined, source?: Source) {
  const isOpen = ref(false)
  const asked = shallowRef<Item>()
  /**
   * A record can leave the list while it is edited, as when the list shows another page: then it stays as it last was.
   */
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
    edit(record?: Item) {
      asked.value = record
      isOpen.value = true
      if (record) source?.load()
    },
  }
}
