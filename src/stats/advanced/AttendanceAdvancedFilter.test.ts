import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter, type RouteLocationRaw } from 'vue-router'
import { fakeService, type Reply } from '@/../tests/fakeService'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import type { User } from '@/store/users'
import DatePrettyfierComponent from '../DatePrettyfierComponent.vue'
import AttendanceAdvancedFilter from './AttendanceAdvancedFilter.vue'

const SEARCH = 'POST api/v2/owner/stats/attendance/advanced'
const people = (...ids: number[]) => ({
  data: { clients: ids.map((id) => ({ id, name: `Client ${id}`, email: null, count: 12 })) },
})

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-12-20T12:00:00') })
  useSession().setUser({ id: 1, account: { type: 'owner', connectable: {} } } as User)
})

async function open(answer: () => Reply | Promise<Reply>, address: RouteLocationRaw = '/') {
  const sent = fakeService({ [SEARCH]: answer })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push(address)
  const filter = mount(AttendanceAdvancedFilter, { attachTo: document.body, global: { plugins: [router] } })
  await flushPromises()
  const times = filter.get<HTMLInputElement>('.visit-times input')
  const message = filter.findAll('button').find((button) => button.text() === 'Send bulk message')!
  const wait = (time: number) => vi.advanceTimersByTimeAsync(time)
  return { sent, filter, times, message, wait, router }
}

it('looks for people who came ten times this month, and asks only once while somebody types', async () => {
  const { sent, times, wait } = await open(() => people(1))
  await wait(1000)
  await times.setValue('1')
  await wait(900)
  await times.setValue('15')
  await wait(1000)
  const usual = { date_from: '2026-12-01', date_to: '2026-12-31', period_type: 'current', period_has: 1 }
  expect(sent.map(({ body }) => body)).toEqual([
    { ...usual, period_value: 10, sources: ['beeps'] },
    { ...usual, period_value: 15, sources: ['beeps'] },
  ])
})

it('writes only to the people whom the latest choices have found', async () => {
  const written = vi.fn()
  bus.on('prepareForMessageSend', written)
  const answers: ((reply: Reply) => void)[] = []
  const { times, message, wait } = await open(() => new Promise((resolve) => answers.push(resolve)))
  const mayWrite = () => message.attributes('disabled') === undefined
  const answer = (index: number, reply: Reply) => (answers[index]!(reply), flushPromises())

  await answer(0, people(1, 2))
  expect(mayWrite()).toBe(true)
  await times.setValue('5')
  expect(mayWrite(), 'the list is still that of the former choices').toBe(false)
  await wait(1000)
  await times.setValue('6')
  await wait(1000)
  await answer(1, people(3))
  expect(mayWrite(), 'a late answer to older choices').toBe(false)
  await answer(2, people(4, 5))
  await message.trigger('click')
  expect(written).toHaveBeenCalledExactlyOnceWith([null, 'selected_clients', [4, 5]])
})

it('tells that a search failed, and leaves nobody in the list', async () => {
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const replies: Reply[] = [people(1), { status: 422, data: { errors: { period_value: ['At most 31.'] } } }]
  const { sent, filter, times, message, wait } = await open(() => replies.shift()!)
  await times.setValue('32')
  await wait(1000)
  expect(sent.at(-1)!.body).toMatchObject({ period_value: 32 })
  expect(told).toHaveBeenCalledOnce()
  expect(filter.text()).not.toContain('Client 1')
  expect(message.attributes('disabled')).toBeDefined()
})

it('looks for nobody while the number is missing', async () => {
  const { sent, filter, times, message, wait } = await open(() => people(1))
  await times.setValue('')
  await wait(1000)
  expect(sent).toHaveLength(1)
  expect(filter.text()).not.toContain('Client 1')
  expect(message.attributes('disabled')).toBeDefined()
})

it.each([
  ['the usual month', {}, ['2027-01-01', '2027-01-31']],
  ['today', { since: '2026-12-31', until: '2026-12-31' }, ['2027-01-01', '2027-01-01']],
  ['the first half', { since: '2026-12-01', until: '2026-12-15' }, ['2026-12-01', '2026-12-15']],
  ['the second half', { since: '2026-12-16', until: '2026-12-31' }, ['2026-12-16', '2026-12-31']],
])('keeps chosen days after midnight, but moves a named range on: %s', async (_, chosen, [since, until]) => {
  vi.setSystemTime('2026-12-31T23:58:00')
  const { sent, wait, router } = await open(() => people(1), { query: chosen })
  await wait(3 * 60_000)
  expect(sent.at(-1)!.body).toMatchObject({ date_from: since, date_to: until })
  expect(router.currentRoute.value.query).toEqual('since' in chosen ? { since, until } : {})
})

it('writes both ends of a chosen period into the address, also an end that is the usual one today', async () => {
  const { filter, router, wait } = await open(() => people(1))
  filter.getComponent(DatePrettyfierComponent).vm.$emit('update:dateTo', '2026-12-15')
  await wait(1000)
  expect(router.currentRoute.value.query).toEqual({ since: '2026-12-01', until: '2026-12-15' })
})
