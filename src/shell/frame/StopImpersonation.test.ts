import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import StopImpersonation from './StopImpersonation.vue'

it('leads back to the administration only while there is a network, else says that there is none', () => {
  const told = vi.fn()
  bus.on('notifyActionWarning', told)
  const link = mount(StopImpersonation, { attachTo: document.body }).get('a').element
  const stays: boolean[] = []
  document.body.addEventListener('click', (event) => {
    stays.push(event.defaultPrevented)
    event.preventDefault()
  })
  for (const isOnline of [false, true]) {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'))
    link.click()
  }
  expect(stays).toEqual([true, false])
  expect(told.mock.calls).toEqual([[[['Your internet connection is unavailable']]]])
})
