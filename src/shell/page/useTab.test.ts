/*
 * Switches between two tabs on a real router with its history in memory, and compares the whole
 * address after each switch.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useTab } from './useTab'

it('keeps the filters in the address when another tab opens, but each tab has its own search, and begins with its first page', async () => {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push('/sales?navigation=orders&date=2026-12-23&search=novak&page=3&rows=30')
  let tab!: ReturnType<typeof useTab<string>>
  // `useTab` injects the route and the router, so it has to run in the setup of a mounted
  // component.
  const setup = () => void (tab = useTab(() => ['orders', 'payments']))
  mount({ setup, render: () => null }, { global: { plugins: [router] } })
  tab.value = 'payments'
  await flushPromises()
  expect(router.currentRoute.value.fullPath).toBe('/sales?navigation=payments&date=2026-12-23')
  tab.value = 'orders'
  await flushPromises()
  // `novak` was remembered when `orders` was left; the page and the number of rows were not.
  expect(router.currentRoute.value.fullPath).toBe('/sales?navigation=orders&date=2026-12-23&search=novak')
})
