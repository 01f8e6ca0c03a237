import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useRowsInSteps } from './rows'

it('shows the first rows at once, and thousands in a few steps', async () => {
  vi.useFakeTimers()
  const rows = Array.from({ length: 3000 }, (_, index) => index)
  const scope = effectScope()
  const shown = scope.run(() => useRowsInSteps(() => rows))!
  expect(shown.value).toHaveLength(20)
  await vi.advanceTimersByTimeAsync(500)
  expect(shown.value).toHaveLength(3000)
  scope.stop()
})
