import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, ref } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService, type Reply, type Request } from '@/../tests/fakeService'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import type { User } from '@/store/users'
import { useStatistics, type StatsTab } from './useStatistics'

const CALLS = ['basic', 'clients-in-gym', 'clients/ticket-charges', 'products', 'events', 'profits', 'employees']
const month = { date_from: '2026-12-01', date_to: '2026-12-31' }
const classes = { ...month, trainer_id: null, calendar_id: null }

let sent: Request[]
/** The requests since the last call, once no further one waits. */
async function asked() {
  await vi.advanceTimersByTimeAsync(1000)
  return sent.splice(0).map(({ call, body }) => [call.split('/stats/')[1], body])
}

function open(first: StatsTab, answer: (request: Request) => Reply | Promise<Reply> = () => ({})) {
  sent = fakeService(Object.fromEntries(CALLS.map((call) => [`POST api/v2/owner/stats/${call}`, answer])))
  const tab = ref(first)
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  let statistics!: ReturnType<typeof useStatistics>
  mount(
    defineComponent(() => ((statistics = useStatistics(() => tab.value)), () => null)),
    { global: { plugins: [router] } },
  )
  return { tab, statistics, filter: statistics.filter }
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-12-20T12:00') })
  useSession().setUser({ id: 1, account: { type: 'owner', connectable: {} } } as User)
})

it('asks for what a tab shows when it opens, and not again for its neighbour with the same figures', async () => {
  const { tab } = open('attendance')
  expect(await asked()).toEqual([['basic', month]])
  tab.value = 'tickets'
  expect(await asked()).toEqual([])
  tab.value = 'clients'
  expect(await asked()).toEqual([
    ['clients-in-gym', month],
    ['clients/ticket-charges', { ...month, base_ticket_ids: [] }],
  ])
  tab.value = 'tickets'
  expect(await asked()).toHaveLength(1)
})

it('asks only once when both days of the period change, and again when a filter is emptied', async () => {
  const { filter } = open('events')
  await asked()
  Object.assign(filter, { from: '2026-11-01', to: '2026-11-30', trainer: 7 })
  const november = { date_from: '2026-11-01', date_to: '2026-11-30', trainer_id: 7, calendar_id: null }
  expect(await asked()).toEqual([
    ['events', november],
    ['profits', november],
  ])
  Object.assign(filter, { from: month.date_from, to: month.date_to, trainer: null })
  expect(await asked()).toEqual([
    ['events', classes],
    ['profits', classes],
  ])
})

it('waits until somebody has chosen all memberships whose renewals count', async () => {
  const { filter } = open('clients')
  await asked()
  filter.templates = [3]
  await vi.advanceTimersByTimeAsync(300)
  filter.templates = [3, 8]
  expect(await asked()).toEqual([['clients/ticket-charges', { ...month, base_ticket_ids: [3, 8] }]])
})

it('shows no figures under a period that they do not belong to, also in a tab that was out of sight', async () => {
  const { tab, filter, statistics } = open('products', ({ body }) => ({ data: body }))
  await asked()
  tab.value = 'employees'
  filter.from = '2026-12-05'
  await asked()
  expect(statistics.products.data).toEqual(month)
  tab.value = 'products'
  await flushPromises()
  expect(statistics.products.data).toBeUndefined()
  await asked()
  expect(statistics.products.data).toEqual({ ...month, date_from: '2026-12-05' })
})

it('removes the figures when another period fails to load, and keeps them when only a reload fails', async () => {
  let status = 200
  const { filter, statistics } = open('products', () => ({ status, data: { found: true } }))
  const told = vi.fn()
  bus.on('notifyActionError', told)
  await asked()
  status = 422
  statistics.reload()
  await asked()
  expect([statistics.products.data, told.mock.calls.length]).toEqual([{ found: true }, 1])
  filter.to = '2026-12-05'
  await asked()
  expect([statistics.products.data, told.mock.calls.length]).toEqual([undefined, 2])
})

it('leaves the payments of memberships to their table', async () => {
  const { statistics } = open('memberships')
  const reload = vi.fn()
  bus.on('reloadMembershipPayments', reload)
  statistics.reload()
  expect([await asked(), reload.mock.calls.length]).toEqual([[], 1])
})
