/*
 * Marks an entry of the timeline by a click, lets a newer entry arrive through a reload, and
 * checks that the mark stays with its entry instead of its position in the list.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import ClientActivitiesCard from './ClientActivitiesCard.vue'

it('keeps what is marked for printing when the client checks in meanwhile', async () => {
  vi.useFakeTimers()
  // The fake answer reads `ids` at each request, so changing it changes what the next reload
  // brings.
  let ids = [2, 1]
  const entry = (id: number) => ({ id, action: 'arrear', data: { arrear: id }, created_at: `2026-01-0${id} 10:00:00` })
  fakeService({
    'GET api/v2/manager/clients/5/activity?page=1': () => ({
      data: { activities: { data: ids.map(entry), total: ids.length } },
    }),
  })
  const card = mount(ClientActivitiesCard, { props: { clientId: 5, client: { user: { name: 'Anna' } as never } } })
  const settle = () => vi.advanceTimersByTimeAsync(600).then(flushPromises)
  await settle()
  const marks = () => card.findAll('.activity-marker').map((mark) => mark.attributes('aria-pressed'))
  await card.findAll('.activity')[1]!.trigger('click')
  expect(marks()).toEqual(['false', 'true'])

  // Entry 3 goes in front, so the marked entry 1 moves from index 1 to index 2.
  ids = [3, 2, 1]
  bus.emit('getClientActivities')
  await settle()
  expect(marks()).toEqual(['false', 'false', 'true'])
})
