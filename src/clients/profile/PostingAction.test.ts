/*
 * Clicks the posting button once offline and once online over a fake service, and compares the
 * requests that reached it with the success notices on the bus.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import type { Client } from '@/store/clients'
import { fakeService } from '../../../tests/fakeService'
import PostingAction from './PostingAction.vue'

const CALL = 'POST api/v1/app/social/users/5/block-unblock'

it('says that a client was barred from posting only when the service was asked', async () => {
  const sent = fakeService({ [CALL]: {} })
  const asked = () => sent.filter(({ call }) => call === CALL).length // others ask again, too, once there is a network
  const told = vi.fn()
  bus.on('notifyActionSuccess', told)
  const client = { user_id: 5, user: {} } as Client
  const button = mount(PostingAction, { props: { client }, global: { stubs: ['router-link'] } }).get('button')
  // Both counters run on through the two passes: the offline click must leave them at 0 and 0, so
  // the 1 and 1 afterwards come from the online click alone.
  for (const isOnline of [false, true]) {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'))
    await button.trigger('click')
    await flushPromises()
    expect([asked(), told.mock.calls.length]).toEqual(isOnline ? [1, 1] : [0, 0])
  }
})
