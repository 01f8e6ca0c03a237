import {
  unrefElement,
  useMutationObserver,
  useResizeObserver,
  useTimeoutFn,
  type MaybeComputedElementRef,
} from '@vueuse/core'
import { nextTick, ref, watch } from 'vue'

/** Within this many milliseconds nobody can notice that a list has moved, and press elsewhere. */
const REACTION = 350

const isRow = (node: Node | null) => node instanceof HTMLLIElement || node instanceof HTMLTableRowElement

/**
 * Whether rows have moved. New ones at the end move none, nor does the hidden copy of a row that an animated list
 * makes.
 */
function movesOthers(changes: MutationRecord[]) {
  const added = new Set(changes.flatMap(({ addedNodes }) => [...addedNodes]))
  const stoodThere = (node: Node | null) => isRow(node) && !added.has(node!)
  return (
    changes.some(({ removedNodes }) => [...removedNodes].some(stoodThere)) ||
    [...added].some((node) => isRow(node) && stoodThere((node as Element).nextElementSibling))
  )
}

const isBelow = (node: Node, other: Node) =>
  (other.compareDocumentPosition(node) & Node.DOCUMENT_POSITION_FOLLOWING) > 0

/** Where the topmost row was added or removed: what stands above has not moved. `undefined` if that can't be told. */
function topOf(changes: MutationRecord[]): Node | undefined {
  const places = changes
    .filter(({ addedNodes, removedNodes }) => [...addedNodes, ...removedNodes].some(isRow))
    .map(({ addedNodes, nextSibling, previousSibling }) => addedNodes[0] ?? nextSibling ?? previousSibling!)
  if (places.every((place) => place?.isConnected))
    return places.reduce((top, place) => (isBelow(top, place) ? place : top))
}

/** Lets presses be ignored for a moment after `start`. */
function useReaction(duration = REACTION) {
  const ignoresPresses = ref(false)
  const reaction = useTimeoutFn(() => (ignoresPresses.value = false), duration, { immediate: false })
  function start() {
    ignoresPresses.value = true
    reaction.stop()
    requestAnimationFrame(() => reaction.start()) // a busy browser shows the change late
  }
  return { ignoresPresses, start }
}

/**
 * Whether a list has just moved, as when a member checks in or a record is removed. A press at that moment was meant
 * for the row that stood there before, and would open another person's bill. So ignore presses while this is true,
 * except on rows with the attribute `data-steady`: those have not moved.
 */
export function useHasMoved(place: MaybeComputedElementRef) {
  const { ignoresPresses, start } = useReaction()
  function follow(changes: MutationRecord[]) {
    if (!movesOthers(changes)) return
    const top = topOf(changes)
    for (const row of unrefElement(place)!.querySelectorAll('li, tr')) {
      const wasSteady = !ignoresPresses.value || row.hasAttribute('data-steady')
      row.toggleAttribute('data-steady', wasSteady && top !== undefined && isBelow(top, row))
    }
    start()
  }
  useMutationObserver(place, follow, { childList: true, subtree: true })
  return ignoresPresses
}

/**
 * The same for a single thing, such as a card, that has taken the place of another. While there is none, `what` is
 * undefined. The first one can be pressed at once. The class `just-moved` ignores presses. Give a longer `duration`, in
 * milliseconds, for what has to slide in first.
 */
export function useHasChanged(what: () => unknown, duration?: number) {
  const { ignoresPresses, start } = useReaction(duration)
  let last = what()
  watch(what, (now) => {
    if (now === undefined) return
    if (last !== undefined && now !== last) start()
    last = now
  })
  return ignoresPresses
}

/** An animation begins when the browser draws the change, however busy it is, and leaves nothing behind. */
const ignorePresses = (element: Element | null | undefined) =>
  element?.animate({ pointerEvents: ['none', 'none'] }, REACTION)

/**
 * The same for what stands anywhere, such as what a search finds: when `what` changes, presses are ignored only on those
 * of the `things`, a selector, that now stand where another one stood.
 */
export function useTakesPlaces(things: string, what: () => unknown) {
  const find = () =>
    [...document.querySelectorAll(things)].map((thing) => ({ thing, box: thing.getBoundingClientRect() }))
  const isOver = (box: DOMRect, other: DOMRect) =>
    Math.min(box.right, other.right) - Math.max(box.left, other.left) > 2 &&
    Math.min(box.bottom, other.bottom) - Math.max(box.top, other.top) > 2
  watch(what, async () => {
    const former = find()
    function ignoreMoved() {
      for (const { thing, box } of find()) {
        const own = former.find((other) => other.thing === thing)?.box
        if (own?.top === box.top && own.left === box.left) continue // rows that are scrolled away lie behind other things
        if (former.some((other) => other.thing !== thing && isOver(box, other.box))) ignorePresses(thing)
      }
    }
    await nextTick()
    ignoreMoved()
    const placed = new ResizeObserver(() => {
      placed.disconnect()
      ignoreMoved() // a menu that opens upwards takes its new place only now, right before it is drawn
    })
    placed.observe(document.body)
  })
}

/**
 * The same for everything below a warning or a notice that appears by itself and pushes it down. Out of sight it pushes
 * nothing in most browsers: they keep the rest in its place.
 */
export function useIsPushed(above: MaybeComputedElementRef, ...below: MaybeComputedElementRef[]) {
  let former: number | undefined
  useResizeObserver(above, () => {
    const { top, height, width } = unrefElement(above)!.getBoundingClientRect()
    const isFelt = top >= 0 || !CSS.supports('overflow-anchor: auto')
    if (former !== undefined && height !== former && isFelt) for (const part of below) ignorePresses(unrefElement(part))
    former = width ? height : undefined // it was hidden, and appears along with what stands below
  })
}
