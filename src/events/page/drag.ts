import { clamp, useRafFn } from '@vueuse/core'
import { onBeforeUnmount, onMounted, shallowRef } from 'vue'
import type { EventTemplate } from '@/store/events'
import type { CalendarEntry } from '../entry'

export type Dragged = { kind: 'template'; item: EventTemplate } | { kind: 'calendar_move'; item: CalendarEntry }
type Drop = (dragged: Dragged, x: number) => void

/**
 * A mouse begins to drag once it has moved by SLACK pixels. A finger has to rest for HOLD milliseconds first, since it
 * scrolls otherwise.
 */
const SLACK = 5
const HOLD = 250
/** How near to its edge the page or the calendar begins to scroll, in pixels. */
const EDGE = 80

/** Only one thing can be dragged at a time, so the whole page shares this state. */
export const dragged = shallowRef<Dragged>()
export const pointer = shallowRef({ x: 0, y: 0 })
const over = shallowRef<Element>()
const places = new Map<Element, Drop>()

/** Lets things be dropped on an element. Gives a function that tells whether the pointer is over it now. */
export function useDropPlace(element: () => HTMLElement, drop: Drop) {
  const place = shallowRef<HTMLElement>()
  onMounted(() => places.set((place.value = element()), drop))
  onBeforeUnmount(() => places.delete(place.value!))
  return () => over.value !== undefined && over.value === place.value
}

const elementsUnder = ({ x, y }: { x: number; y: number }) =>
  document.elementsFromPoint(x, y).filter((element) => !element.closest('.drag-cover'))

/**
 * Events lie above the places, so all elements at a point are searched. If the top one is no part of the page but, say,
 * the bar above it, or hides days that have scrolled under it, nothing is dropped.
 */
const placeIn = (stack: Element[]) =>
  stack[0]?.closest('.events-page') && !stack[0].matches('.days-corner')
    ? stack.find((element) => places.has(element))
    : undefined

/** What scrolls sideways under the pointer. It goes on when the pointer leaves it for the edge of the screen. */
let scroller: Element | undefined | null

/** How deep a position is in the zone at either end, in pixels; negative at the beginning. */
const depth = (at: number, from: number, to: number) =>
  clamp(Math.min(0, at - from - EDGE) + Math.max(0, at - to + EDGE), -EDGE, EDGE)

function follow() {
  const { x, y } = pointer.value
  const stack = elementsUnder(pointer.value)
  over.value = placeIn(stack)
  window.scrollBy(0, depth(y, 0, innerHeight) / 4)
  scroller = stack[0]?.closest('.scrolls-sideways') ?? scroller
  if (!scroller) return
  const { left, right } = scroller.getBoundingClientRect()
  scroller.scrollBy(depth(x, left, right) / 12, 0) // slowly, so that no day is missed
}
const frames = useRafFn(follow, { immediate: false })

function begin(press: PointerEvent, what: Dragged) {
  if (press.button || !press.isPrimary) return
  const isMouse = press.pointerType === 'mouse'
  const listening = new AbortController()
  const { signal } = listening
  const listen = (type: string, run: (event: never) => void) =>
    window.addEventListener(type, run as (event: Event) => void, { signal, capture: true })

  function start() {
    ;(press.target as Element).setPointerCapture(press.pointerId) // to hear of its moves also outside the window
    dragged.value = what
    frames.resume()
  }
  const hold = isMouse ? undefined : setTimeout(start, HOLD)

  function end() {
    listening.abort()
    clearTimeout(hold)
    frames.pause()
    dragged.value = over.value = scroller = undefined
  }

  /** A finger that rests and lifts again without moving is a press. */
  let isMoved = false
  pointer.value = press
  listen('pointermove', (event: PointerEvent) => {
    isMoved ||= Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY) > SLACK
    if (!dragged.value && isMoved) {
      if (!isMouse) return end()
      start()
    }
    pointer.value = event
  })
  listen('pointerup', (event: PointerEvent) => {
    const place = dragged.value && isMoved && placeIn(elementsUnder(event))
    if (isMoved) swallowClick()
    end()
    if (place) places.get(place)!(what, event.clientX)
  })
  listen('pointercancel', end)
  listen('keydown', (event: KeyboardEvent) => event.key === 'Escape' && end())
  for (const type of ['contextmenu', 'selectstart']) listen(type, keepStill)
  listen('dragstart', (event: Event) => event.preventDefault())
}

/** While something is dragged, a finger must not scroll or open the browser's menu. */
const keepStill = (event: Event) => dragged.value && event.preventDefault()

/** Makes an element draggable: `v-on="draggable({ kind: 'template', item })"`. */
export const draggable = (what: Dragged) => ({
  pointerdown: (press: PointerEvent) => begin(press, what),
  touchmove: keepStill, // on the element itself, or some phones scroll all the same
})

/** After a drag the browser still sends a click, which would open what was dragged. */
function swallowClick() {
  const listening = new AbortController()
  window.addEventListener(
    'click',
    (event) => {
      event.stopPropagation()
      event.preventDefault()
    },
    { capture: true, signal: listening.signal },
  )
  setTimeout(() => listening.abort())
}
