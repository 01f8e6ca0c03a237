/*
 * Emits events before a dialog mounts and checks which of them it still gets. The tests share one
 * bus and the registration below.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { awaitDialog, bus, useBus } from './bus'

awaitDialog(['showBeepDialog', 'reorderItems'])

it('opens a dialog once when its event came before its script', () => {
  const opened = vi.fn()
  const reloaded = vi.fn()
  const dialog = {
    setup() {
      useBus('showBeepDialog', opened)
      useBus('reorderItems', opened)
      useBus('initItems', reloaded)
    },
    render: () => null,
  }
  bus.emit('showBeepDialog', 42)
  bus.emit('reorderItems', ['tickets', []])
  // This mount takes the kept events and removes them, so the second mount gets nothing.
  mount(dialog).unmount()
  bus.emit('initItems') // nobody is there
  mount(dialog)
  expect(opened.mock.calls).toEqual([[42], [['tickets', []]]])
  expect(reloaded).not.toHaveBeenCalled()
})

it.each([
  ['opens a late dialog only for the newest event', 5_000, [[2]]],
  ['opens no dialog more than ten seconds after its event', 11_000, []],
])('%s', (_, later, calls) => {
  vi.useFakeTimers()
  bus.emit('showBeepDialog', 1)
  vi.advanceTimersByTime(9_000)
  bus.emit('showBeepDialog', 2)
  // The first timer ends at 10 s, finds the newer event and leaves it. At 14 s event 2 is still
  // kept; at 20 s its own timer, due at 19 s, has removed it.
  vi.advanceTimersByTime(later)
  const opened = vi.fn()
  mount({ setup: () => useBus('showBeepDialog', opened), render: () => null })
  expect(opened.mock.calls).toEqual(calls)
})
