import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useSession } from '@/core/session'
import type { AccountType, User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import SettingsPage from './SettingsPage.vue'

it.each<[AccountType, string[]]>([
  ['owner', ['GET api/v2/owner/settings', 'GET api/v2/owner/automatic-exports']],
  ['manager', []],
])('opens the exports by their address for owners only: %s', async (type, calls) => {
  useSession().setUser({ id: 1, account: { id: 10, type } } as User)
  const sent = fakeService({
    'GET api/v2/owner/settings': { data: {} },
    'GET api/v2/owner/automatic-exports': { data: { automatic_exports: [] } },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push('/?navigation=automatic-exports')
  const stubs = { PageTitleNavigation: true }
  const page = mount(SettingsPage, { global: { plugins: [router], stubs }, attachTo: document.body })
  await flushPromises()
  expect(sent.map(({ call }) => call)).toEqual(calls)
  expect(page.text().includes('You do not have permission to do this')).toBe(type === 'manager')
})
