import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '@/../tests/fakeService'
import { nextInout } from '@/core/beeps'
import { membershipState } from '../identity'
import { useClientList } from './useClientList'

it('shows the same list for the same address', async () => {
  const call = (page: number, search: string) =>
    `POST api/v2/manager/clients/filter?page=${page}&sort_by=created_at&sort_desc=true&items_per_page=10&search=${search}`
  const data = { clients: { data: [], total: 0 } }
  const sent = fakeService({ [call(3, 'Anna')]: { data }, [call(1, 'Anna')]: { data } })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push('/gym/clients?search=Anna&page=3&tickets_filter_type=template&tickets_filter=4,7')

  let clients!: ReturnType<typeof useClientList>
  const page = defineComponent(() => ((clients = useClientList()), () => null))
  mount(page, { global: { plugins: [router] } })
  await flushPromises()
  clients.switchFilterKind()
  await flushPromises()
  expect(sent.map(({ body }) => body)).toEqual([
    { ticket_filter_type: 'template', ticket_filter: [4, 7], categories: [] },
    { ticket_filter_type: 'type', ticket_filter: [], categories: [] },
  ])
  expect(router.currentRoute.value.fullPath).toBe('/gym/clients?search=Anna')
})

it.each([
  [{ credit: 6, full_credit: 10 }, 'good'],
  [{ credit: 5, full_credit: 10 }, 'low'],
  [{ credit: '0.00', full_credit: '10.00' }, 'empty'],
  [{ credit: -5, full_credit: 10 }, 'empty'],
  [{ credit: 10, full_credit: 10, activates_at: '2026-01-01' }, 'waiting'],
])('a membership with %j is %s', (ticket, state) => {
  expect(membershipState({ activates_at: null, ...ticket })).toBe(state)
})

it('offers the way out to whoever is in', () => {
  expect([nextInout([]), nextInout([{ inout: 'in', created_at: '' }])]).toEqual(['in', 'out'])
})
