/*
 * Plays a growing page to the code that restores a scroll position: the stubbed observer hands
 * over its callback, and the test calls it after each new height.
 */
import { expect, it, vi } from 'vitest'
import { whenLongEnough } from './scroll'

it('scrolls back to a place as soon as the page is about long enough, and again when its last rows come', async () => {
  let grow = () => {}
  vi.stubGlobal(
    'ResizeObserver',
    class {
      constructor(private tell: () => void) {}
      observe = () => (grow = this.tell)
      disconnect = () => (grow = () => {})
    },
  )
  vi.stubGlobal('innerHeight', 500)
  const height = vi.spyOn(document.documentElement, 'scrollHeight', 'get')
  const scrollTo = vi.spyOn(window, 'scrollTo').mockReturnValue()
  const growTo = (to: number) => {
    height.mockReturnValue(to)
    grow()
    return scrollTo.mock.calls.length
  }
  const place = { left: 0, top: 1000 }

  const led = whenLongEnough(place)
  // The place needs 1000 + 500 = 1500 pixels. 700 lacks too many, 1450 lacks 50 and scrolls, 1520
  // scrolls again and disconnects, so 1600 does nothing.
  expect([growTo(700), growTo(1450), growTo(1520), growTo(1600)]).toEqual([0, 1, 2, 2])
  expect(await led).toBe(place)

  const stopped = whenLongEnough(place)
  window.dispatchEvent(new Event('wheel'))
  expect(growTo(1600), 'does not scroll any more once the person has scrolled').toBe(2)
  expect(await stopped).toBe(false)
})
