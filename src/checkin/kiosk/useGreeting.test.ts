import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { bus } from '@/platform/bus'
import { useGreeting } from './useGreeting'

it('greets at a check-in, and not when the bill of somebody inside changes', async () => {
  vi.useFakeTimers()
  const greeting = mount(
    defineComponent(() => {
      const { isShown, title } = useGreeting(() => {})
      return () => h('p', isShown.value ? title.value : '')
    }),
  )
  const textAfter = async (known: object) => {
    const push = { type: 'PipNotification', user: { name: 'Anna' }, inout: 'in', ...known }
    bus.emit('notification:PipNotification', push)
    await vi.advanceTimersByTimeAsync(1000)
    return greeting.text()
  }
  expect(await textAfter({ show_small_notification: false })).toBe('')
  expect(await textAfter({ show_small_notification: true })).toBe('Welcome back Anna')
})
