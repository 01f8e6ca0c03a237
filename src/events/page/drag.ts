import { useRafFn } from '@vueuse/core'
import { onBeforeUnmount, onMounted, shallowRef } from 'vue'
import type { EventTemplate } from '@/store/events'
import type { CalendarEntry } from '../entry'

export type Dragged = { kind: 'template'; item: EventTemplate } | { kind: 'calendar_move'; item: CalendarEntry }
type Drop = (dragged: Dragged, x: number) => void

/** A mouse begins to drag after so many pixels, a finger after resting so many milliseconds: before, it scrolls. */
const SLACK = 5
const HOLD = 250
/** So near to the window's edge it scrolls. */
const EDGE = 80

/** There is one pointer that drags, so all of this exists once. */
export const dragged = shallowRef<Dragged>()
export const pointer = shallowRef({ x: 0, y: 0 })
const over = shallowRef<Element>()
const places = new Map<Element, Drop>()

/** A place that takes what is dragged. Tells whether it would now. */
export function useDropPlace(element: () => HTMLElement, drop: Drop) {
  const place = shallowRef<HTMLElement>()
  onMounted(() => places.set((place.value = element()), drop))
  onBeforeUnmount(() => places.delete(place.value!))
  return () => over.value !== undefined && over.value === place.value
}

function placeUnder({ x, y }: { x: number; y: number }) {
  const stack = document.elementsFromPoint(x, y).filter((element) => !element.closest('.drag-cover'))
  // An event lies over the place of its hour. Under the bars of the frame nobody means to drop anything.
  return stack[0]?.closest('.events-page') ? stack.find((element) => places.has(element)) : undefined
}

/** Where the last look was. */
let seen = pointer.value

function follow() {
  const { x, y } = pointer.value
  const beyond = (at: number, size: number) => Math.min(0, at - EDGE) / 4 + Math.max(0, at - size + EDGE) / 4
  const [right, down] = [beyond(x, innerWidth), beyond(y, innerHeight)]
  if (seen === pointer.value && !right && !down) return
  seen = pointer.value
  window.scrollBy(0, down)
  over.value?.closest('.scrolls-sideways')?.scrollBy(right, 0)
  over.value = placeUnder(seen)
}
const frames = useRafFn(follow, { immediate: false })

function begin(press: PointerEvent, what: Dragged) {
  if (press.button || !press.isPrimary) return
  const isMouse = press.pointerType === 'mouse'
  const life = new AbortController()
  const { signal } = life
  const listen = (type: string, run: (event: never) => void) =>
    window.addEventListener(type, run as (event: Event) => void, { signal, capture: true })

  function start() {
    ;(press.target as Element).setPointerCapture(press.pointerId) // also beyond the window's edge
    dragged.value = what
    frames.resume()
  }
  const hold = isMouse ? undefined : setTimeout(start, HOLD)

  function end() {
    life.abort()
    clearTimeout(hold)
    frames.pause()
    dragged.value = over.value = undefined
  }

  /** A finger that rests and lifts again means a press. */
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

/** A finger that drags neither scrolls nor asks for the browser's menu. */
const keepStill = (event: Event) => dragged.value && event.preventDefault()

/** What an element listens to that can be dragged: `v-on="draggable({ kind: 'template', item })"`. */
export const draggable = (what: Dragged) => ({
  pointerdown: (press: PointerEvent) => begin(press, what),
  touchmove: keepStill, // on the element itself, or some phones scroll all the same
})

/** What was dragged isn't pressed, too. */
function swallowClick() {
  const life = new AbortController()
  window.addEventListener(
    'click',
    (event) => {
      event.stopPropagation()
      event.preventDefault()
    },
    { capture: true, signal: life.signal },
  )
  setTimeout(() => life.abort())
}
