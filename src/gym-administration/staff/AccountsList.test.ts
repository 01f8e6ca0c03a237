import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useSession } from '@/core/session'
import type { User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import AccountsList from './AccountsList.vue'

const PATH = 'api/v2/owner/settings/staff-accounts'
const account = (id: number, type: 'manager' | 'owner') => ({
  id: 5,
  name: 'Eva',
  email: 'eva@kavoro.example',
  created_at: '2026-01-01',
  sessions: 0,
  tokens: 0,
  trainer: null,
  account: {
    ...{ id, type, connectable_type: type === 'owner' ? 'GymOwner' : 'Manager' },
    connectable: { pin: '1234', permissions: [], categories: [], dotypos_branch_id: null },
  },
})

it('edits the pressed account if the same person has two, as a manager and as an owner', async () => {
  useSession().setUser({ id: 5, account: { id: 22, type: 'owner' } } as User)
  const sent = fakeService({
    [`GET ${PATH}`]: { data: { staff_accounts: [account(21, 'manager'), account(22, 'owner')], dotypos_branches: [] } },
    'GET api/v2/owner/categories': { data: { categories: [] } },
    [`PUT ${PATH}/22`]: {},
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  const list = mount(AccountsList, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()
  await list.findAll('[aria-label="Update"]')[1]!.trigger('click')
  await flushPromises()
  const name = document.querySelector<HTMLInputElement>('.v-dialog [name=name]')!
  name.value = 'Eva Owner'
  name.dispatchEvent(new Event('input'))
  await flushPromises()
  document.querySelector('.v-dialog form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
  expect(sent.filter(({ call }) => call.startsWith('PUT')).map(({ call }) => call)).toEqual([`PUT ${PATH}/22`])
})
