/*
 * Mounts the whole sales page with a router in memory, a fixed clock and a faked service, and
 * checks the bodies of the requests it sends. The session's user is set before mounting, because
 * the account and its permissions decide what may be asked for. Time moves only when a test
 * advances it, which makes the delay before the list loads controllable.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '../../../tests/fakeService'
import { useSession } from '@/core/session'
import type { StaffPermission } from '@/store/staff-accounts'
import type { User } from '@/store/users'
import SalesFilters from './SalesFilters.vue'
import SalesPage from './SalesPage.vue'

it('exports what was chosen, also when the list still waits for more choices', async () => {
  vi.useFakeTimers({ now: new Date('2026-12-23T12:00:00') })
  useSession().setUser({ id: 1, account: { type: 'owner', connectable: {} } } as User)
  const file = 'POST api/v2/owner/tickets/sales/download'
  const sent = fakeService({
    'GET api/v2/user/gym/staff': { data: { staff: [] } },
    [file]: { data: new Blob(), headers: { 'content-disposition': 'filename="sales.csv"' } },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push('/?navigation=tickets-list')
  const page = mount(SalesPage, { attachTo: document.body, global: { plugins: [router] } })
  await flushPromises()

  // The filter is changed directly in the object that the page hands to its filters, without going
  // through the fields.
  page.getComponent(SalesFilters).props('filter').list.methods = ['voucher']
  await page
    .findAll('button')
    .find((button) => button.text() === 'Export filtered sales')!
    .trigger('click')
  // Enough for the menu to open, but short, so that the export is chosen soon after the filter
  // changed.
  await vi.advanceTimersByTimeAsync(100)
  await new DOMWrapper(document.body).get('.v-menu .v-list-item').trigger('click')
  await flushPromises()
  // Other requests are recorded too, so the export is picked by its address. The match ignores the
  // remaining fields of the body.
  expect(sent.find(({ call }) => call === file)?.body).toMatchObject({ payment_methods: ['voucher'] })
})

// Without the permission, the range from 2026-01-01 shrinks to the single day 2026-12-23, which is
// both its end and today by the fixed clock. The last row shows that a single past day is kept and
// not replaced by today.
it.each<[who: string, permissions: StaffPermission[], address: string, days: string[]]>([
  ['who may look at everything', ['stats_full_access'], 'from=2026-01-01&to=2026-12-23', ['2026-01-01', '2026-12-23']],
  ['who may not', [], 'from=2026-01-01&to=2026-12-23', ['2026-12-23', '2026-12-23']],
  ['who may not', [], 'from=2026-12-22&to=2026-12-22', ['2026-12-22', '2026-12-22']],
])('shows staff %s (%j) by an address with %s the sales of %j', async (_, permissions, address, days) => {
  vi.useFakeTimers({ now: new Date('2026-12-23T12:00:00') })
  useSession().setUser({ id: 1, account: { type: 'manager', connectable: { permissions } } } as User)
  const list = 'POST api/v2/manager/tickets/sales?page=1'
  const sent = fakeService({
    'GET api/v2/user/gym/staff': { data: { staff: [] } },
    [list]: { data: { sales: [], total: 0, total_items: 0 } },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push(`/?navigation=tickets-list&${address}`)
  mount(SalesPage, { global: { plugins: [router] } })
  // Lets the delay of the list run out. If its request had not been sent by then, `find` would
  // return nothing and reading the body would throw.
  await vi.advanceTimersByTimeAsync(1000)
  const asked = sent.find(({ call }) => call === list)!.body as { date_from: string; date_to: string }
  expect([asked.date_from, asked.date_to]).toEqual(days)
})
