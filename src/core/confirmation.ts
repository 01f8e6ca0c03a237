import { ref, shallowReactive, shallowRef } from 'vue'
import { tellChange } from './changes'
import { useAttempts } from './failures'

interface Options {
  /** Closes the question even when the action has failed. */
  closesOnFailure?: boolean
}

/**
 * For an action that asks first, by a `DeleteDialog` or an `ApproveDialog`. The question stays open until the action is
 * done. When the service refuses it, the person reads why and decides again. Somebody who closes the question early can
 * already confirm the next one: each has a request of its own.
 */
export function useConfirmation<Item = void, Choices extends unknown[] = []>(
  act: (item: Item, ...choices: Choices) => Promise<unknown>,
  { closesOnFailure = false }: Options = {},
) {
  const isOpen = ref(false)
  const item = shallowRef<Item>()
  const running = shallowReactive(new Set<Item>())
  const attempt = useAttempts()

  const close = (answered: Item) => {
    if (answered === item.value) isOpen.value = false
  }

  return {
    get isOpen() {
      return isOpen.value
    },
    set isOpen(open) {
      isOpen.value = open
    },
    /** What the question is about. It stays while the dialog fades out, so that its text doesn't change. */
    get item() {
      return item.value
    },
    /** Whether the action for this item was confirmed, and isn't done yet. */
    isRunning: (asked: Item) => running.has(asked),
    /** Whether the open question is about this item, or its action is running. */
    concerns: (asked: Item) => running.has(asked) || (isOpen.value && asked === item.value),
    ask(asked: Item) {
      item.value = asked
      isOpen.value = true
    },
    /** `choices` is what else the person chose in the dialog. */
    async confirm(...choices: Choices) {
      const confirmed = item.value as Item
      if (running.has(confirmed)) return
      running.add(confirmed)
      const wentWell = await attempt(confirmed, () => act(confirmed, ...choices))
      if (wentWell || closesOnFailure) close(confirmed)
      running.delete(confirmed)
    },
  }
}

/**
 * The commonest question: whether a record of a list may go. `remove` is the store's own action:
 * `useDeletion<Supplier>(store.deleteSupplier)`.
 */
export const useDeletion = <Item extends { id: number }>(
  remove: (values: [id: number]) => Promise<unknown>,
  options?: Options,
) =>
  useConfirmation(async ({ id }: Item) => {
    await remove([id])
    tellChange('removed')
  }, options)
