import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus } from '@/core/bus'
import { useSession } from '@/core/session'
import type { User } from '@/store/users'
import { fakeService } from '../../tests/fakeService'
import IntegrationsPage from './IntegrationsPage.vue'

const LOCKS = 'GET api/v2/owner/door-access-locks'

it('opens the doors that a link leads to, also when the gym’s settings come late', async () => {
  useSession().setUser({ id: 1, account: { id: 1, type: 'owner' } } as User)
  const sent = fakeService({
    [LOCKS]: { data: { physical_locks: [], door_access_user: null } },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  await router.push('/gym/administration/integrations?navigation=door-access-locks')
  const page = mount(IntegrationsPage, { global: { plugins: [router] }, attachTo: document.body })
  const asked = () => sent.filter(({ call }) => call === LOCKS).length
  expect(asked()).toBe(0)

  const gym = { id: 1, gymSettings: { door_access: 1 } }
  useSession().setUser({ id: 1, account: { id: 1, type: 'owner', gym } } as User)
  await flushPromises()
  expect(page.get('[role=tab][aria-selected=true]').text()).toBe('Access points')
  expect(asked()).toBe(1)

  const add = page.findAll('.v-btn').find((button) => button.text() === 'Add a new lock')!
  await add.trigger('click')
  await flushPromises()
  expect(document.querySelector('.v-dialog')?.textContent).toContain('Add a door lock')

  bus.emit('initItems')
  await flushPromises()
  expect(asked()).toBe(2)
})

it.each([
  ['the gym doesn’t have', { type: 'owner', gym: { id: 1, gymSettings: { enable_comgate_payments: 0 } } }],
  ['an operator without a gym can’t have', { type: 'admin', gym: null }],
])('opens the first tab in place of one that %s', async (_, account) => {
  useSession().setUser({ id: 1, account: { id: 1, ...account } } as unknown as User)
  const sent = fakeService({
    'GET api/v2/owner/dotypos': { data: { gym: { uuid: 'a', dotypos_connect: null }, available_dotypos_branches: [] } },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  await router.push('/gym/administration/integrations?navigation=payment-gateway&other=1')
  const page = mount(IntegrationsPage, { global: { plugins: [router] } })
  await flushPromises()
  expect(page.findAll('[role=tab]').map((tab) => tab.text())).toEqual(['Dotypos', 'Dotypay', 'MultiSport'])
  expect(router.currentRoute.value.query).toEqual({ navigation: 'dotypos', other: '1' })
  expect(page.text()).toContain('Dotypos is not connected')
  expect(sent).toHaveLength(1)
})
