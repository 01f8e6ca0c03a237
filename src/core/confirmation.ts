import { ref, shallowRef } from 'vue'
import { useAction } from './action'

/**
 * Something that is asked about first, by a `DeleteDialog` or an `ApproveDialog`. The question stays until the service
 * has answered, and closes after a failure too: that one is told, and the person decides anew.
 */
export function useConfirmation<Item = void>(act: (item: Item) => Promise<unknown>) {
  const isOpen = ref(false)
  const item = shallowRef<Item>()
  const action = useAction(act)

  return {
    get isOpen() {
      return isOpen.value
    },
    set isOpen(open) {
      isOpen.value = open
    },
    /** What the question is about; it keeps its name while the dialog fades. */
    get item() {
      return item.value
    },
    ask(asked: Item) {
      item.value = asked
      isOpen.value = true
    },
    async confirm() {
      await action.run(item.value as Item)
      isOpen.value = false
    },
  }
}
