/*
 * Mounts the navigation with a fake service, sends it check-outs over the bus, and tells by the
 * number of requests which of them makes it load again.
 */
import { flushPromises, shallowMount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import SideOwnerNavigation from './SideOwnerNavigation.vue'

it('counts the open accounts again when somebody leaves without having paid, and takes a check-out without flags', async () => {
  const sent = fakeService({ 'GET api/v2/manager/sidebar/info': {} })
  shallowMount(SideOwnerNavigation, { props: { authUserLoading: false, open: false } })
  await flushPromises()
  const checkOut = { type: 'PipNotification', inout: 'out' }
  bus.emit('notification:PipNotification', checkOut)
  await flushPromises()
  // The check-out without `flags` adds no request; the one with `products` below adds the second.
  expect(sent).toHaveLength(1)
  bus.emit('notification:PipNotification', { ...checkOut, flags: ['products'] })
  await flushPromises()
  expect(sent).toHaveLength(2)
})
