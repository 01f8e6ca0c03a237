import { computed, nextTick, onScopeDispose, ref, shallowRef, watch } from 'vue'

/** What loads the records that are being edited. */
const loads = new Set<() => unknown>()

/** While `isOpen`, every form loads the records anew before it saves: a colleague may have changed one meanwhile. */
export function useRenewal(isOpen: () => boolean, load: () => unknown) {
  watch(isOpen, (isSo) => (isSo ? loads.add(load) : loads.delete(load)))
  onScopeDispose(() => loads.delete(load))
}

export const isEditing = () => loads.size > 0

/** Resolves when the forms hold what the service has now, beside what was typed there. */
export async function renewEdited() {
  await Promise.all([...loads].map((load) => load()))
  await nextTick()
}

/**
 * The record of a list that a dialog edits, as it is after the last reload: all its fields are saved at once, and those
 * from before a change would undo it. So `load` asks for the list once more when the dialog opens, for it may be there
 * since the morning, and before it saves. `edit()` without a record makes a new one.
 */
export function useEdited<Item extends { id: number | null }>(rows: () => Item[] | undefined, load?: () => unknown) {
  const isOpen = ref(false)
  const asked = shallowRef<Item>()
  /** One that has left the list, as the page it stood on, stays as it was last seen there. */
  const item = computed<Item | undefined>((seen) => {
    const isAsked = ({ id }: Item) => id === asked.value?.id
    return asked.value && (rows()?.find(isAsked) ?? (seen && isAsked(seen) ? seen : asked.value))
  })
  if (load) useRenewal(() => isOpen.value && Boolean(asked.value), load)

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
      if (one) load?.()
    },
  }
}
