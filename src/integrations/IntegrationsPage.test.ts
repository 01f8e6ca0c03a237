import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import type { User } from '@/store/users'
import { fakeService, type Request } from '../../tests/fakeService'
import IntegrationsPage from './IntegrationsPage.vue'

const LOCKS = 'GET api/v2/owner/door-access-locks'

async function open(query = '') {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  await router.push(`/gym/administration/integrations${query}`)
  const page = mount(IntegrationsPage, { global: { plugins: [router] }, attachTo: document.body })
  return { page, router }
}

it('opens the doors that a link leads to, also when the gym’s settings come late', async () => {
  useSession().setUser({ id: 1, account: { id: 1, type: 'owner' } } as User)
  const sent = fakeService({
    [LOCKS]: { data: { physical_locks: [], door_access_user: null } },
  })
  const { page } = await open('?navigation=door-access-locks')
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
  const { page, router } = await open('?navigation=payment-gateway&other=1')
  await flushPromises()
  expect(page.findAll('[role=tab]').map((tab) => tab.text())).toEqual(['Dotypos', 'Dotypay', 'MultiSport'])
  expect(router.currentRoute.value.query).toEqual({ navigation: 'dotypos', other: '1' })
  expect(page.text()).toContain('Dotypos is not connected')
  expect(sent).toHaveLength(1)
})

const COMGATE = 'api/v2/owner/payment-gateway/comgate/connect'
const DOTYPAY = 'api/v2/owner/dotypay'

it.each([
  {
    tab: 'payment-gateway',
    path: COMGATE,
    record: 'comgate_connect',
    before: { id: 1, merchant_id: '418200', merchant_secret: 'old' },
    colleague: { merchant_secret: 'new' },
    async change(page: VueWrapper) {
      for (const eye of page.findAll('[aria-label^="Show: Merchant"]')) await eye.trigger('click')
      await page.get('input[name=merchant_id]').setValue('418201')
    },
    sent: { merchant_id: '418201', merchant_secret: 'new' },
  },
  {
    tab: 'dotypay',
    path: DOTYPAY,
    record: 'dotypay_connect',
    before: { id: 1, cloud_identifier: 'vole', api_key: 'dp_1', payment_methods: ['card_payment', 'voucher_benefit'] },
    colleague: { payment_methods: ['card_payment', 'voucher_benefit', 'voucher_sodexo'] },
    change: (page: VueWrapper) => page.findAll('.v-chip__close')[1]!.trigger('click'),
    sent: { cloud_identifier: 'vole', api_key: 'dp_1', payment_methods: ['card_payment', 'voucher_sodexo'] },
  },
])(
  'keeps what a colleague has changed meanwhile in $tab',
  async ({ tab, path, record, before, colleague, ...mine }) => {
    const gym = { id: 1, gymSettings: { enable_comgate_payments: 1 } }
    useSession().setUser({ id: 1, account: { id: 1, type: 'owner', gym } } as unknown as User)
    let stored: object = before
    const save = ({ body }: Request) => {
      stored = { ...stored, ...(body as object) }
      return {}
    }
    const sent = fakeService({
      [`GET ${path}`]: () => ({ data: { [record]: stored, dotypay_terminals: [] } }),
      [`PUT ${path}`]: save,
      [`POST ${path}`]: save,
      'GET api/v2/owner/settings/online-payments/refund-rules/stripe': { data: {} },
    })
    const { page } = await open(`?navigation=${tab}`)
    await flushPromises()

    await mine.change(page)
    stored = { ...before, ...colleague }
    await page.get('.connection form').trigger('submit')
    await flushPromises()
    expect(sent.filter(({ call }) => /^P/.test(call)).map(({ body }) => body)).toEqual([mine.sent])
  },
)

it('shows that a colleague has ended a connection as soon as the service refuses to change it', async () => {
  useSession().setUser({ id: 1, account: { id: 1, type: 'owner', gym: { id: 1 } } } as unknown as User)
  let dotypos_connect: object | null = { id: 1, cloud_id: '100', branches: [], categories: [] }
  fakeService({
    'GET api/v2/owner/dotypos': () => ({ data: { gym: { uuid: 'a', dotypos_connect } } }),
    'GET api/v2/owner/dotypos/branches/synchronize': { status: 422, data: { errors: { dotypos: ['Not connected'] } } },
  })
  const { page } = await open()
  await flushPromises()
  dotypos_connect = null
  await page.get('[aria-label="Sync again"]').trigger('click')
  await flushPromises()
  expect(page.text()).toContain('Dotypos is not connected')
})

it.each([
  ['no gateway is connected', null, true],
  ['members can pay by Stripe', 'acct_1', false],
])('locks the refund rules while the keys of Comgate are missing: %s', async (_, stripe_account_id, isLocked) => {
  const gym = { id: 1, stripe_account_id, finished_stripe_onboarding: 1, gymSettings: { enable_comgate_payments: 1 } }
  useSession().setUser({ id: 1, account: { id: 1, type: 'owner', gym } } as unknown as User)
  fakeService({
    [`GET ${COMGATE}`]: { data: { comgate_connect: null } },
    'GET api/v2/owner/settings/online-payments/refund-rules/stripe': { data: {} },
  })
  const { page } = await open('?navigation=payment-gateway')
  await flushPromises()
  expect(page.get('.refund-table').element.closest('[inert]') !== null).toBe(isLocked)
})
