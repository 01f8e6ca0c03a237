import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '@/../tests/fakeService'
import { nextInout } from '@/core/beeps'
import { useSession } from '@/core/session'
import { bus, type SocketNotification } from '@/platform/bus'
import type { User } from '@/store/users'
import { membershipState } from '../identity'
import { useClientList } from './useClientList'

const call = (page: number, search: string) =>
  `POST api/v2/manager/clients/filter?page=${page}&sort_by=created_at&sort_desc=true&items_per_page=10&search=${search}`

async function openList(address: string) {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push(address)
  let clients!: ReturnType<typeof useClientList>
  const page = defineComponent(() => ((clients = useClientList()), () => null))
  mount(page, { global: { plugins: [router] } })
  await flushPromises()
  return { clients, router }
}

it('shows the same list for the same address', async () => {
  const data = { clients: { data: [], total: 0 } }
  const sent = fakeService({ [call(3, 'Anna')]: { data }, [call(1, 'Anna')]: { data } })
  const { clients, router } = await openList(
    '/gym/clients?search=Anna&page=3&tickets_filter_type=template&tickets_filter=4,7',
  )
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

it.each([
  ['owner', [1, 2]],
  ['manager', [1]],
] as const)('shows the %s the clients %j, if the second one works for the gym', async (type, ids) => {
  useSession().setUser({ id: 1, account: { id: 1, type } } as User)
  const people = [1, 2].map((id) => ({ id, user: { tags: id === 2 ? ['administrative'] : [] } }))
  fakeService({ [call(1, '')]: { data: { clients: { data: people, total: 2 } } } })
  const { clients } = await openList('/gym/clients')
  expect(clients.visible().map(({ id }) => id)).toEqual(ids)
})

it('offers a check-out for clients who are in the gym, also if they have just come', async () => {
  vi.useFakeTimers()
  const tickets_with_foreign = [{ type: 'enters', status: 'active', credit: 3 }]
  const people = [1, 2, 3].map((id) => ({
    id,
    user: {},
    pips: id === 1 ? [{ inout: 'in' }] : [],
    tickets_with_foreign,
  }))
  const sent = fakeService({ [call(1, '')]: { data: { clients: { data: people, total: 3 } } } })
  const { clients } = await openList('/gym/clients')
  bus.emit('notification:PipNotification', { user: { id: 2 }, inout: 'in' } as unknown as SocketNotification)
  expect(clients.visible().map(({ pips }) => nextInout(pips))).toEqual(['out', 'out', 'in'])
  const before = sent.length
  await vi.advanceTimersByTimeAsync(1_000)
  expect(sent.length, 'the visit has taken an entry').toBe(before + 1)
})
