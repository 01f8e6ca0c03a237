import { computed, ref, shallowRef } from 'vue'

/**
 * The record of a list that a dialog edits, as it is after the last reload: all its fields are saved at once, and those
 * from before a change would undo it. So `load` asks for the list once more: it may be there since the morning. `edit()`
 * without a record makes a new one.
 */
export function useEdited<Item extends { id: number | null }>(rows: () => Item[] | undefined, load?: () => unknown) {
  const isOpen = ref(false)
  const asked = shallowRef<Item>()
  const item = computed(() => asked.value && (rows()?.find(({ id }) => id === asked.value!.id) ?? asked.value))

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
