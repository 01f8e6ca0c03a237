import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '../../../tests/fakeService'
import { useClientPage } from './useClientPage'

it.each([
  [{ status: 404 }, '/'],
  [{ status: 429 }, '/client'],
  ['silence', '/client'],
] as const)('a reload that ends with %j leads to %s', async (answer, path) => {
  const call = 'GET api/v2/manager/clients/5'
  fakeService({ [call]: { data: { client: { id: 5 } } } })
  const page = { setup: () => ({ page: useClientPage('5') }), template: '<button @click="page.load" />' }
  const routes = [
    { path: '/', component: { template: '<p />' } },
    { path: '/client', component: page },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  await router.push('/client')
  const frame = mount({ template: '<router-view />' }, { global: { plugins: [router] } })
  await flushPromises()

  fakeService({ [call]: answer })
  await frame.get('button').trigger('click')
  await flushPromises()
  expect(router.currentRoute.value.path).toBe(path)
})
