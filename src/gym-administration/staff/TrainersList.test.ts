import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '../../../tests/fakeService'
import TrainersList from './TrainersList.vue'

it('shows the other trainers when the person behind one was deleted', async () => {
  const trainers = [
    { id: 1, user: null },
    { id: 2, user: { name: 'Tomáš Varga', email: null } },
  ]
  fakeService({
    'GET api/v2/manager/trainers': { data: { trainers, event_calendars: [] } },
    'GET api/v2/user/gym/staff': { data: { staff: [] } },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  const list = mount(TrainersList, { global: { plugins: [router] } })
  await flushPromises()
  expect(list.findAll('tbody tr').map((row) => row.get('td').text())).toEqual(['-', 'Tomáš Varga'])
})
