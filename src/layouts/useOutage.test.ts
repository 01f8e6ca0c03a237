/*
 * Plays through outages with fake timers and a memory router, mounting useSignedInUser, which
 * starts useOutage itself. Each test switches the faked service between working and failing, lets
 * seconds pass, and then checks the page or the number of requests. The times follow the limits in
 * useOutage: a retry after 3 seconds, the decision after 10 and a probe every 30.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService, type Reply } from '../../tests/fakeService'
import { backup } from '@/core/database'
import { bus } from '@/platform/bus'
import { detour, followDetours } from './detour'
import { useSignedInUser } from './useSignedInUser'

const works: Reply = { data: { user: { id: 1, account: { type: 'manager' } } } }

/**
 * Advances the fake clock, then lets the promises that the timers have started settle.
 */
const pass = async (seconds: number) => {
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  await flushPromises()
}

/** Opens a client's page in a frame that follows outages. */
async function openClientPage({ leadsToOfflineCopy = true } = {}) {
  // The reply is looked up at each request, so changing this property changes the service in the
  // middle of a test.
  const service = { answer: works }
  const sent = fakeService({ 'GET api/v2/user': () => service.answer })
  const routes = ['/', '/gym/clients/:id', '/offline-backup'].map((path) => ({ path, component: {} }))
  const router = createRouter({ history: createMemoryHistory(), routes })
  followDetours(router, () => 'application')
  await router.push('/gym/clients/5?tab=notes')
  const frame = { setup: () => useSignedInUser({ leadsToOfflineCopy }), render: () => null }
  mount(frame, { global: { plugins: [router] } })
  await pass(0)
  // Drops the request made at the start, so that counts begin with the outage.
  sent.length = 0
  const fail = (answer: Reply) => {
    service.answer = answer
    bus.emit('fetchLoggedUser')
  }
  return { service, sent, router, fail, page: () => router.currentRoute.value.fullPath }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(backup, 'setAll').mockResolvedValue()
  vi.spyOn(backup, 'get').mockResolvedValue(undefined)
})

it.each([{ status: 503 }, 'silence'] as const)(
  'stays on the page in an outage of nine seconds (%j)',
  async (answer) => {
    const { service, fail, page, router } = await openClientPage()
    const moved = vi.fn()
    // Counts navigations as well, since a quick trip to the offline copy and back would end on the
    // same page.
    router.afterEach(moved)
    fail(answer)
    await pass(9)
    service.answer = works
    await pass(60)
    expect([page(), moved.mock.calls.length]).toEqual(['/gym/clients/5?tab=notes', 0])
  },
)

it('leads to the offline copy after ten seconds, and back when the service answers again', async () => {
  const { service, fail, page } = await openClientPage()
  fail('silence')
  await pass(10)
  expect(page()).toBe('/offline-backup')
  service.answer = works
  await pass(30)
  expect(page()).toBe('/gym/clients/5?tab=notes')
})

it('keeps the page, and leads back to it, when the service returns on the way to the offline copy', async () => {
  const { service, fail, page, router } = await openClientPage()
  // The detour is shared by the whole module and may still hold a page from an earlier test.
  Object.assign(detour, { resting: undefined })
  // Holds each navigation for 2 seconds. The move that begins at second 10 is therefore still
  // under way at second 11, when the service returns; it arrives at 12, and the way back ends by
  // 14.
  router.beforeResolve(() => new Promise((resolve) => setTimeout(resolve, 2000)))
  fail('silence')
  await pass(11)
  service.answer = works
  bus.emit('fetchLoggedUser')
  await pass(1)
  expect([page(), detour.resting?.path]).toEqual(['/offline-backup', '/gym/clients/5'])
  await pass(2)
  expect([page(), detour.resting?.path]).toEqual(['/gym/clients/5?tab=notes', '/gym/clients/5'])
})

it('leads nobody back who has opened another page, or the offline copy by themselves', async () => {
  const { service, fail, page, router } = await openClientPage()
  fail('silence')
  await pass(10)
  // Leaving the offline copy by hand gives up the detour, so the later recovery must not move the
  // person, even from an offline copy they opened themselves.
  await router.push('/')
  await pass(60)
  expect(page()).toBe('/')
  await router.push('/offline-backup')
  service.answer = works
  await pass(60)
  expect(page()).toBe('/offline-backup')
})

it('asks a few times in the first seconds and then every half minute, even if the kind of failure changes', async () => {
  const { sent, service, fail, page } = await openClientPage({ leadsToOfflineCopy: false })
  fail({ status: 503 })
  await pass(11)
  const { length } = sent
  // The failing request is followed by one at once, one after 3 seconds and one after 10, which
  // stays below six.
  expect(length).toBeLessThan(6)
  // Four statuses of 30 seconds each allow four probes. A watcher that reacted to the status
  // itself would send extra requests at each change.
  for (const status of [502, 504, 599, 503]) {
    service.answer = { status }
    await pass(30)
  }
  expect([sent.length - length, page()]).toEqual([4, '/gym/clients/5?tab=notes'])
  service.answer = works
  await pass(30)
  await pass(300)
  // The fifth probe finds the service working and ends the outage, so the next 300 seconds add no
  // request.
  expect(sent).toHaveLength(length + 5)
})
