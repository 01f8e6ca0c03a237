import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus, type SocketNotification } from '@/core/bus'
import { useSession } from '@/core/session'
import * as websocket from '@/core/websocket'
import type { User } from '@/store/users'
import { useUserChannel } from './useUserChannel'

it('announces a check-in once that was asked for, and whose push comes late', async () => {
  vi.useFakeTimers()
  let push: (push: SocketNotification) => void = () => {}
  vi.spyOn(websocket, 'setGlobalWebSocket').mockResolvedValue({} as never)
  vi.spyOn(websocket, 'subscribeUser').mockImplementation((_, __, onPush) => void (push = onPush))
  useSession().setUser({ id: 1 } as User)
  const heard: unknown[] = []
  mount({ setup: () => useUserChannel(({ pip_id, status }) => heard.push([pip_id, status])), render: () => null })
  await vi.advanceTimersByTimeAsync(1_000)
  await flushPromises()

  const checkIn = { type: 'Kavoro\\PipNotification', pip_id: 7, status: 'sauna', show_small_notification: true }
  bus.emit('lostPush', checkIn)
  push(checkIn)
  push({ ...checkIn, status: 'active', show_small_notification: false })
  push({ ...checkIn, pip_id: 8 })
  expect(heard).toEqual([
    [7, 'sauna'],
    [7, 'active'],
    [8, 'sauna'],
  ])
})
