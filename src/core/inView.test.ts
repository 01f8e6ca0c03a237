/*
 * Drives useInView with a fake IntersectionObserver whose callback the test keeps, so that it can
 * hand over two changes in one call and see that only the later one is told.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, shallowRef } from 'vue'
import { useInView } from './inView'

it('reports only the last of several changes that come at once', () => {
  let change: (entries: object[]) => void
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(tell: typeof change) {
        change = tell
      }
      observe() {}
      disconnect() {}
    },
  )
  const tell = vi.fn()
  const scope = effectScope()
  scope.run(() => useInView(shallowRef(document.body), tell))
  change!([{ isIntersecting: false }, { isIntersecting: true }])
  expect(tell.mock.calls).toEqual([[true]])
  scope.stop()
})
