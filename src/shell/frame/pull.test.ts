import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { usePull } from './pull'

const touch = (y: number, target = document.body, fingers = 1, defaultPrevented = false) =>
  ({
    target,
    defaultPrevented,
    touches: Array.from({ length: fingers }, () => ({ clientY: y })),
  }) as unknown as TouchEvent

/** Pulls the page down in a window of this height, and lets go. */
function pull(height: number, distance: number, target?: HTMLElement, fingers?: number, isHandled?: boolean) {
  vi.stubGlobal('innerHeight', height)
  let reloads = 0
  bus.on('initItems', () => reloads++)
  const gesture = usePull()
  gesture.start(touch(0, target))
  gesture.move(touch(distance, target, fingers, isHandled))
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

it('ignores two fingers, a finger that drags something, and a pull in a list that can itself scroll up', () => {
  expect(pull(800, 200, document.body, 2)).toEqual([false, 0])
  expect(pull(800, 200, document.body, 1, true)).toEqual([false, 0])
  const list = document.createElement('div')
  list.append(document.createElement('p'))
  list.scrollTop = 50
  expect(pull(800, 200, list.querySelector('p')!)).toEqual([false, 0])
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
