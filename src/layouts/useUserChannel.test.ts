import { flushPromises, mount } from '@vue/test-utils'
import { defineComponent } from 'vue'
import { expect, it, vi } from 'vitest'
import { useSession } from '@/core/session'
import { bus, type SocketNotification } from '@/platform/bus'
import type { User } from '@/store/users'
import { useUserChannel } from './useUserChannel'

/** What the service pushes to the layout. */
let push: (push: SocketNotification) => void
vi.mock('@/core/websocket', () => ({
  closeGlobalWebSocket: () => {},
  hasGlobalWebSocket: () => false,
  setGlobalWebSocket: async () => ({}),
  subscribeUser: (_: unknown, __: number, onPush: typeof push) => (push = onPush),
}))

it('tells a late push only once, if the service was asked for it meanwhile', async () => {
  vi.useFakeTimers()
  useSession().setUser({ id: 1 } as User)
  const told = vi.fn()
  const layout = mount(defineComponent({ setup: () => useUserChannel(told), template: '<i />' }))
  await vi.advanceTimersByTimeAsync(500)
  await flushPromises()

  const paid = { payment_id: 7, payment_type: 'payment_finished' }
  bus.emit('lostPush', { type: 'Kavoro\\DotypayPaymentStatusNotification', ...paid })
  push({ type: 'Kavoro\\Notifications\\DotypayPaymentStatusNotification', ...paid })
  expect(told).toHaveBeenCalledTimes(1)
  push({ type: 'Kavoro\\Notifications\\DotypayPaymentStatusNotification', ...paid, payment_id: 8 })
  expect(told).toHaveBeenCalledTimes(2)
  layout.unmount()
})
