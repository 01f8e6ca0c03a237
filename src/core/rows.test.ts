/*
 * Runs the stepwise list outside a component, in an effect scope that each test stops itself, with
 * fake timers for the steps.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, shallowRef } from 'vue'
import { useRowsInSteps } from './rows'

it('shows the first rows at once, and thousands in a few steps', async () => {
  vi.useFakeTimers()
  const rows = Array.from({ length: 3000 }, (_, index) => index)
  const scope = effectScope()
  const shown = scope.run(() => useRowsInSteps(() => rows))!
  expect(shown.value).toHaveLength(20)
  // The count doubles from 20 over 40 and 80 to 5120, so eight steps bring all 3000 rows.
  await vi.advanceTimersByTimeAsync(500)
  expect(shown.value).toHaveLength(3000)
  scope.stop()
})

it('shows a row at once that somebody adds below all others', () => {
  vi.useFakeTimers()
  const rows = shallowRef(Array.from({ length: 20 }, (_, index) => index))
  const scope = effectScope()
  const shown = scope.run(() => useRowsInSteps(() => rows.value))!
  expect(shown.value).toHaveLength(20)
  rows.value = [...rows.value, 20]
  // No timer has to run: max(20, 20 + 1) lets 21 rows through.
  expect(shown.value).toHaveLength(21)
  scope.stop()
})
