/*
 * Plays touches on a panel of a set width and checks whether the swipe leaves it open or closed.
 * The panel and `isOpen` are shared by all cases, so each case sets `isOpen` first, and the
 * listeners live in a scope of their own that ends with the test.
 */
import { effectScope, ref, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { usePanelSwipe } from './panelSwipe'

const WIDTH = 350

const panel = document.createElement('nav')
const isOpen = ref(false)
let scope: EffectScope

beforeEach(() => {
  // With a width of 390 and an edge of 25, a closed panel reacts only to a touch beyond 365: 380
  // opens it, 300 doesn't.
  vi.stubGlobal('innerWidth', 390)
  Object.defineProperty(panel, 'offsetWidth', { value: WIDTH, configurable: true })
  document.body.append(panel)
  scope = effectScope()
  scope.run(() => usePanelSwipe(ref(panel), isOpen, () => true))
})
afterEach(() => {
  // Removes the listeners on the window; those of earlier cases would otherwise answer the next
  // swipe as well.
  scope.stop()
  panel.remove()
  vi.unstubAllGlobals()
})

type Point = [x: number, y: number]

/** `time` in milliseconds from the first touch to the last. */
function swipe([from, ...way]: Point[], time: number) {
  const touch = (type: string, [clientX, clientY]: Point, timeStamp: number) => {
    const event = new Event(type, { bubbles: true })
    Object.defineProperties(event, { touches: { value: [{ clientX, clientY }] }, timeStamp: { value: timeStamp } })
    panel.dispatchEvent(event)
  }
  touch('touchstart', from!, 0)
  for (const point of way) touch('touchmove', point, time / 2)
  touch('touchend', way.at(-1)!, time)
}

// The flick makes 90 px in 100 ms, 0.9 px/ms, which is above 0.4. The slow pull makes only 0.19,
// so the position decides: 190 is past the middle, 175, while 100 is not.
it.each<[string, boolean, Point[], number, boolean]>([
  [
    'a flick closes it',
    true,
    [
      [200, 400],
      [290, 405],
    ],
    100,
    false,
  ],
  [
    'a slow pull closes it from the middle on',
    true,
    [
      [100, 400],
      [290, 405],
    ],
    1000,
    false,
  ],
  [
    'a short pull leaves it open',
    true,
    [
      [100, 400],
      [200, 405],
    ],
    1000,
    true,
  ],
  [
    'scrolling its list moves nothing',
    true,
    [
      [200, 600],
      [205, 500],
      [340, 480],
    ],
    100,
    true,
  ],
  [
    'a flick from the edge of the screen opens it',
    false,
    [
      [380, 400],
      [280, 405],
    ],
    100,
    true,
  ],
  [
    'a flick across the page does not open it',
    false,
    [
      [300, 400],
      [100, 405],
    ],
    100,
    false,
  ],
])('%s', (_, wasOpen, way, time, opens) => {
  isOpen.value = wasOpen
  swipe(way, time)
  expect(isOpen.value).toBe(opens)
  expect(panel.getAttribute('style')).toBeNull() // the swipe leaves no position of its own behind
})
