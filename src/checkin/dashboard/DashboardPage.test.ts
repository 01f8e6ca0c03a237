/*
 * Mounts the whole dashboard against a fake service and a router in memory. `open()` goes to a
 * path, sets up the answers and returns the page with a list of its dashboard requests. Tests
 * override single answers to delay or refuse them, and wait for the page to catch up, as its parts
 * load at their own pace.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useSession } from '@/core/session'
import { bus, type SocketNotification } from '@/platform/bus'
import { storage } from '@/platform/storage'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import type { User } from '@/store/users'
import { aBeep } from '../../../tests/aBeep'
import { fakeService } from '../../../tests/fakeService'
import DashboardPage from './DashboardPage.vue'

/**
 * These serve both as keys for the fake answers and as the calls that a test expects.
 */
const DESK = 'GET api/v2/manager/dashboard'
const MISC = 'GET api/v2/manager/dashboard/misc'
const desk = { beeps: [aBeep()], unfinished_beeps: [], beep_requests: [] }
const misc = {
  latest_events: [],
  latest_reservations: [],
  enters_tickets_to_expire: [],
  period_tickets_to_expire: [],
  credit_tickets_to_expire: [],
}
beforeEach(() => {
  useRoot().gymSettings = { events: 1 }
  storage.set('pages-index-quickAccessExpanded', true)
})

/** Parts of the page fetch their scripts when they are needed, which takes long on a busy machine. */
const waitFor = (check: () => void) => vi.waitFor(check, { timeout: 20_000 })

/**
 * The route matches every path. `answers` is spread last, so a test replaces only the answers that
 * it names.
 */
async function open(path: string, answers: Parameters<typeof fakeService>[0] = {}) {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  // The address has to be in place before mounting, so that the page finds its query from the
  // start.
  await router.push(path)
  const sent = fakeService({ [DESK]: { data: desk }, [MISC]: { data: misc }, ...answers })
  const page = mount(DashboardPage, { global: { plugins: [router] }, attachTo: document.body })
  return { page, calls: () => sent.map(({ call }) => call).filter((call) => call.includes('dashboard')) }
}

// The second address names a tab that only an owner with lock points is offered; the desk has to
// appear all the same.
it.each(['/', '/?navigation=lock-point-logs'])('%s shows the desk, with one request for each part', async (path) => {
  const { page, calls } = await open(path)
  await waitFor(() => expect(calls()).toEqual([DESK, MISC]))
  await waitFor(() => expect(page.text()).toContain('Eva'))
})

it('shows all check-ins, also if one of the clients was deleted', async () => {
  // A deleted client leaves a check-in without a user. Its row stays, with a dash for the name.
  const beeps = [aBeep({ pip_id: 2, user: null as never }), aBeep()]
  const { page } = await open('/', { [DESK]: { data: { ...desk, beeps } } })
  await waitFor(() => expect(page.findAll('.beep-name').map((name) => name.text())).toEqual(['-', 'Eva']))
})

it('keeps a check-in that comes while the list is on its way', async () => {
  // Does nothing until the request arrives and puts its own `resolve` here.
  let answer = () => {}
  const { page } = await open('/', {
    [DESK]: async () => {
      await new Promise<void>((resolve) => (answer = resolve))
      return { data: desk }
    },
  })
  // Lets the request start first; otherwise `answer` would still be the empty function.
  await flushPromises()
  const adam = aBeep({ pip_id: 2, user: { ...aBeep().user, id: 6, name: 'Adam' } })
  bus.emit('notification:PipNotification', { type: '', ...adam } as unknown as SocketNotification)
  answer()
  // The list that arrives later is joined with Adam's check-in and doesn't replace it.
  await waitFor(() => expect(page.findAll('.beep-name').map((name) => name.text())).toEqual(['Adam', 'Eva']))
})

it('says that the check-ins could not be loaded, and loads them again', async () => {
  // Read anew at each request, so the retry succeeds once it is switched off.
  let isDown = true
  const { page } = await open('/', { [DESK]: () => (isDown ? { status: 422 } : { data: desk }) })
  await waitFor(() => expect(page.find('.load-failed').exists()).toBe(true))
  isDown = false
  await page.get('.load-failed .v-btn').trigger('click')
  await waitFor(() => expect(page.text()).toContain('Eva'))
})

it.each([
  ['owner', true],
  ['trainer', false],
])('reminds only those of the missing place and theme who can set them: %s', async (type, isReminded) => {
  storage.set('helpRead', true)
  useSession().setUser({ id: 1, account: { type } } as User)
  // An empty latitude together with the notice gives the page something to remind of; only the
  // type of account differs between the cases.
  useRoot().myGym = { id: 1, lat: '', gym_information_notices: ['kvr_my_gym_initial'] } as unknown as Gym
  const { page } = await open('/')
  expect(page.find('.dashboard-notices').exists()).toBe(isReminded)
})
