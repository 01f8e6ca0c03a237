import { useMutationObserver, useTimeoutFn, type MaybeComputedElementRef } from '@vueuse/core'
import { ref, watch } from 'vue'

/** Nobody sees faster that a list has moved, and aims anew. */
const REACTION = 350

const isRow = (node: Node | null) => node instanceof HTMLLIElement || node instanceof HTMLTableRowElement

/** Whether rows stand elsewhere now. New ones at the end move none, nor does a copy on which a list tries its transition. */
function movesOthers(changes: MutationRecord[]) {
  const added = new Set(changes.flatMap(({ addedNodes }) => [...addedNodes]))
  const stoodThere = (node: Node | null) => isRow(node) && !added.has(node!)
  return (
    changes.some(({ removedNodes }) => [...removedNodes].some(stoodThere)) ||
    [...added].some((node) => isRow(node) && stoodThere((node as Element).nextElementSibling))
  )
}

/** Whether presses rest, which they do for a moment after `start`. */
function useReaction() {
  const isResting = ref(false)
  const reaction = useTimeoutFn(() => (isResting.value = false), REACTION, { immediate: false })
  function start() {
    isResting.value = true
    reaction.stop()
    requestAnimationFrame(() => reaction.start()) // a busy browser shows it late
  }
  return { isResting, start }
}

/**
 * Whether a list there has just moved, as with everybody who comes in, or after a record was hidden. A press right then
 * was meant for what stood there before: it would open another person's bill, or hide the next sale, too.
 */
export function useHasMoved(place: MaybeComputedElementRef) {
  const { isResting, start } = useReaction()
  useMutationObserver(place, (changes) => movesOthers(changes) && start(), { childList: true, subtree: true })
  return isResting
}

/** The same where something else has just taken a place: the class `just-moved` lets presses on it rest. */
export function useHasChanged(what: () => unknown) {
  const { isResting, start } = useReaction()
  watch(what, start)
  return isResting
}
