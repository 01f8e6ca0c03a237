import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { usePull } from './pull'

type Finger = { x?: number; fingers?: number; target?: Element; defaultPrevented?: boolean }
const touch = (y: number, { x = 0, fingers = 1, ...event }: Finger = {}) =>
  ({
    target: document.body,
    ...event,
    touches: Array.from({ length: fingers }, () => ({ clientX: x, clientY: y })),
  }) as unknown as TouchEvent

/** Pulls the page down in a window of this height, and lets go. */
function pull(height: number, distance: number, { target, ...finger }: Finger = {}) {
  vi.stubGlobal('innerHeight', height)
  let reloads = 0
  bus.on('initItems', () => reloads++)
  const gesture = usePull()
  gesture.start(touch(0, target && { target }))
  gesture.move(touch(distance, finger))
  const shown = gesture.isShown.value
  gesture.end()
  return [shown, reloads]
}

it.each([
  [800, 100, false, 0],
  [800, 130, true, 1],
  [2000, 150, true, 0],
  [2000, 200, true, 1],
])('in a window %i px high, %i px down: indicator %s, reloads %i', (height, distance, shown, reloads) => {
  expect(pull(height, distance)).toEqual([shown, reloads])
})

it('ignores what is no pull of the page', () => {
  const list = document.createElement('div')
  list.append(document.createElement('p'))
  list.scrollTop = 50
  const others = {
    'two fingers': { fingers: 2 },
    'something is dragged': { defaultPrevented: true },
    'a list scrolls up': { target: list.firstElementChild! },
    'the page scrolls sideways': { x: -250 },
  }
  for (const [name, finger] of Object.entries(others)) expect(pull(800, 200, finger), name).toEqual([false, 0])
})

it('reloads once for a pull and the taps that follow it', () => {
  vi.useFakeTimers()
  vi.stubGlobal('innerHeight', 800)
  const reload = vi.fn()
  bus.on('initItems', reload)
  const gesture = usePull()
  const tap = () => {
    gesture.start(touch(0))
    gesture.end()
  }
  gesture.start(touch(0))
  gesture.move(touch(130))
  gesture.end()
  tap()
  expect(gesture.isRefreshing.value).toBe(true)
  vi.advanceTimersByTime(1200)
  tap()
  expect([reload.mock.calls.length, gesture.isShown.value]).toEqual([1, false])
})
