/*
 * Mounts the stock summary with the app's own routes and checks whether it holds a link. The
 * session, the product count and the service's answer have to be in place before mounting, as the
 * summary is looked at right after it.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '../../../tests/fakeService'
import { useSession } from '@/core/session'
import { cookies, storage } from '@/platform/storage'
import { routes } from '@/routes'
import { useProducts } from '@/store/products'
import type { StaffPermission } from '@/store/staff-accounts'
import type { User } from '@/store/users'
import StockSummary from './StockSummary.vue'

it.each<[StaffPermission[], boolean]>([
  [[], true],
  [['can_not_see_graphs_and_stats'], false],
])('leads owners with %j to the products that run low: %s', (permissions, isLed) => {
  storage.set('_token.cookieSession', true)
  cookies.set('XSRF-TOKEN', 'x')
  useSession().setUser({ id: 1, account: { type: 'owner', connectable: { permissions } } } as User)
  // The count is 3 in both cases, so the permission alone makes the difference.
  useProducts().criticalProductsCount = 3
  fakeService({ 'GET api/v2/owner/warehouse/products/stats': { data: { total_stock_value: 120 } } })
  const router = createRouter({ history: createMemoryHistory(), routes })
  const summary = mount(StockSummary, { global: { plugins: [router] } })
  expect(summary.find('a').exists()).toBe(isLed)
})
