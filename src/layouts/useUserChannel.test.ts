/*
 * Checks that useUserChannel does not announce a check-in twice when it was first asked for and
 * its push follows late. The websocket module is replaced, so the test holds the callback that
 * receives pushes and can call it directly.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { defineComponent } from 'vue'
import { expect, it, vi } from 'vitest'
import { useSession } from '@/core/session'
import { bus, type SocketNotification } from '@/platform/bus'
import type { User } from '@/store/users'
import { useUserChannel } from './useUserChannel'

/** What the service pushes to the layout. */
let push: (push: SocketNotification) => void
// The empty object stands for an open socket; without a truthy value the channel would not
// subscribe, and push would stay unset.
vi.mock('@/core/websocket', () => ({
  closeGlobalWebSocket: () => {},
  hasGlobalWebSocket: () => false,
  setGlobalWebSocket: async () => ({}),
  subscribeUser: (_: unknown, __: number, onPush: typeof push) => (push = onPush),
}))

it('announces a check-in only once when its push comes after the service was asked for it', async () => {
  vi.useFakeTimers()
  useSession().setUser({ id: 1 } as User)
  const told = vi.fn()
  const layout = mount(defineComponent({ setup: () => useUserChannel(told), template: '<i />' }))
  // Connecting waits 500 milliseconds to gather several reasons into one attempt.
  await vi.advanceTimersByTimeAsync(500)
  await flushPromises()

  const checkIn = { type: 'Kavoro\\PipNotification', pip_id: 7, show_small_notification: true }
  bus.emit('lostPush', checkIn)
  push({ ...checkIn, status: 'active' }) // it may tell more
  // Another pip_id was not announced before, so its flag stays true.
  push({ ...checkIn, pip_id: 8 })
  expect(told.mock.calls.map(([{ status, show_small_notification }]) => [status, show_small_notification])).toEqual([
    [undefined, true],
    ['active', false],
    [undefined, true],
  ])
  layout.unmount()
})
