import { useRafFn } from '@vueuse/core'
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
/** How near to the window's edge the page begins to scroll, in pixels. */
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

function placeUnder({ x, y }: { x: number; y: number }) {
  const stack = document.elementsFromPoint(x, y).filter((element) => !element.closest('.drag-cover'))
  // Events lie above the places, so all elements at this point are searched. If the top one is no part of the page but,
  // say, the bar above it, nothing is dropped.
  return stack[0]?.closest('.events-page') ? stack.find((element) => places.has(element)) : undefined
}

/** The pointer at the last frame. */
let lastPointer = pointer.value

function updatePlace() {
  const { x, y } = pointer.value
  const beyond = (at: number, size: number) => Math.min(0, at - EDGE) / 4 + Math.max(0, at - size + EDGE) / 4
  const [right, down] = [beyond(x, innerWidth), beyond(y, innerHeight)]
  if (lastPointer === pointer.value && !right && !down) return
  lastPointer = pointer.value
  window.scrollBy(0, down)
  over.value?.closest('.scrolls-sideways')?.scrollBy(right, 0)
  over.value = placeUnder(lastPointer)
}
const frames = useRafFn(updatePlace, { immediate: false })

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
    dragged.value = over.value = undefined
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
    const place = dragged.value && isMoved && placeUnder(event)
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
