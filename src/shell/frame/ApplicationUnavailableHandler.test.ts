import { mount } from '@vue/test-utils'
import { nextTick } from 'vue'
import { expect, it, vi } from 'vitest'
import { bus } from '@/core/bus'
import { useBackup } from '@/store/backup'
import ApplicationUnavailableHandler from './ApplicationUnavailableHandler.vue'

it('asks whether the service is back every 30 s, however its failures change', async () => {
  vi.useFakeTimers()
  const ask = vi.fn()
  bus.on('fetchLoggedUser', ask)
  mount(ApplicationUnavailableHandler, { global: { stubs: { RouterLink: true, VLayoutItem: true } } })
  expect(ask).not.toHaveBeenCalled()

  for (const status of [503, 502, 599]) {
    useBackup().serverStatus = status
    await nextTick()
  }
  expect(ask).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(30_000)
  expect(ask).toHaveBeenCalledTimes(2)

  useBackup().serverStatus = 200
  await nextTick()
  vi.advanceTimersByTime(60_000)
  expect(ask).toHaveBeenCalledTimes(2)
})
