import { flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useGymTime } from '@/core/gymTime'
import { bus } from '@/platform/bus'
import { http } from '@/platform/http'
import { useRoot } from '@/store'
import type { BeepRequest } from '@/store/beeps'
import { fakeService } from '../../../tests/fakeService'
import BeepRequests from './BeepRequests.vue'

beforeEach(() => void (useRoot().hearsPushes = true))

const request = (id: number, name: string): BeepRequest => ({
  id,
  requestable: { id: id * 10, user: { name } },
  created_at: '2026-01-05 10:00:00',
})

function open(recent: { created_at: string }[] = []) {
  const requests = ref([request(1, 'Anna'), request(2, 'Boris')])
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/:all(.*)', component: BeepRequests }],
  })
  const page = mount(
    {
      components: { BeepRequests },
      setup: () => ({ requests, recent }),
      template: '<beep-requests v-model:requests="requests" :recent="recent" />',
    },
    { global: { plugins: [router] } },
  )
  return { page, names: () => page.findAll('a').map((link) => link.text()) }
}

const push = async (kind: string, fields: object) => {
  bus.emit(`notification:${kind}`, { type: kind, ...fields })
  await flushPromises()
}

it('adds and removes requests as the service pushes them', async () => {
  const { names } = open()
  await push('BeepRequestNotification', { action: 'add', beep_request: request(3, 'Cyril') })
  await push('BeepRequestNotification', { action: 'add', beep_request: request(2, 'Boris B.') })
  expect(names()).toEqual(['Boris B.', 'Cyril', 'Anna'])
  await push('BeepRequestNotification', { action: 'remove', beep_request: request(3, 'Cyril') })
  await push('PipNotification', { inout: 'out', user: { id: 20 } })
  await push('PipNotification', { inout: 'in', user: { id: 10 } })
  expect(names()).toEqual(['Boris B.'])
})

it('goes on when the client of a request was deleted', async () => {
  const { page, names } = open()
  await push('BeepRequestNotification', { action: 'add', beep_request: { ...request(3, ''), requestable: null } })
  await push('PipNotification', { inout: 'in', user: { id: 20 } })
  expect([names(), page.get('li').text()]).toEqual([['Anna'], expect.stringMatching(/^-/)])
})

it('shows the age of a request from last night, by the latest check-in or by an earlier pushed request', async () => {
  vi.setSystemTime(new Date('2026-01-06 06:05:00'))
  const ages = (page: ReturnType<typeof open>['page']) => page.findAll('span').map((age) => age.text())
  const recent = [{ created_at: '2026-01-06 06:01:00' }]
  expect(ages(open(recent).page)[0]).toContain('20 hours ago')
  useGymTime().learn({ created_at: '2026-01-06 06:05:00' })
  expect(ages(open().page)[0]).toContain('20 hours ago')
})

it('shows that a request is new on a device whose clock is an hour ahead', async () => {
  const hear = (time: number) => {
    fakeService({ 'GET time': { headers: { date: new Date(time).toUTCString() } } })
    return http.get('time')
  }
  await hear(Date.now() - 3_600_000)
  const { page } = open()
  const created_at = dayjs().subtract(1, 'hour').format('YYYY-MM-DD HH:mm:ss')
  useGymTime().learn({ created_at })
  await push('BeepRequestNotification', { action: 'add', beep_request: { ...request(3, 'Cyril'), created_at } })
  expect(page.get('li').text()).toContain('a few seconds ago')
  await hear(Date.now())
})

it('keeps a request whose decision is refused, and says why', async () => {
  const sent = fakeService({
    'POST api/v2/manager/beep/requests/handle': { status: 422, data: { errors: { client_id: ['No membership'] } } },
  })
  const told: unknown[] = []
  bus.on('notifyActionError', (errors) => told.push(errors))
  const { page, names } = open()
  await page.findAll('button')[0]!.trigger('click')
  await page.findAll('button')[1]!.trigger('click')
  await flushPromises()
  expect(sent.map(({ body }) => body)).toEqual([{ approve: true, client_id: 10 }])
  expect([names(), told]).toEqual([['Anna', 'Boris'], [{ client_id: ['No membership'] }]])
})

it('approves once, also when Enter is pressed again while the request fades', async () => {
  const sent = fakeService({ 'POST api/v2/manager/beep/requests/handle': {} })
  const { page, names } = open()
  const approve = page.find('button')
  await approve.trigger('click')
  await flushPromises()
  await approve.trigger('click')
  await flushPromises()
  expect([sent.filter(({ call }) => call.endsWith('handle')).length, names()]).toEqual([1, ['Boris']])
})

it('checks nobody out who has come in meanwhile, while no pushes come', async () => {
  useRoot().hearsPushes = false
  const present = { clients: [{ id: 10 }], clients_sauna: [], clients_solarium: [] }
  const sent = fakeService({ 'GET api/v2/manager/clients/filter/ingym': { data: present } })
  const warned = vi.fn()
  bus.on('notifyActionWarning', warned)
  const { page, names } = open()
  await page.find('button').trigger('click')
  await flushPromises()
  expect([sent.length, names()]).toEqual([1, ['Boris']])
  expect(warned).toHaveBeenCalledWith([['Anna: The client is in the gym already.']])
})
