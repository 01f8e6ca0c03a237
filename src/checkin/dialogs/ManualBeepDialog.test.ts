import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus, type SocketNotification } from '@/core/bus'
import { useRoot } from '@/store'
import { aBeep } from '../../../tests/aBeep'
import { fakeService, type Reply } from '../../../tests/fakeService'
import { typeCode } from '../../../tests/typeCode'
import ManualBeepDialog from './ManualBeepDialog.vue'

const CALL = 'GET api/v2/manager/beep/manual/5'
const told = vi.fn()

beforeEach(() => {
  told.mockClear()
  useRoot().hearsPushes = true
  bus.on('notifyActionError', told)
})

/** The dialog for Eva, whose answer comes when the test says so. */
async function open() {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  let answer: (reply: Reply) => void = () => {}
  const sent = fakeService({ [CALL]: () => new Promise((resolve) => (answer = resolve)) })
  mount(ManualBeepDialog, { global: { plugins: [router] }, attachTo: document.body })
  bus.emit('manualBeepClient', [5, 'Eva', 'in'])
  await flushPromises()
  return { sent, answer: (reply: Reply) => (answer(reply), flushPromises()) }
}
const text = () => document.querySelector('.v-dialog')?.textContent ?? ''
const press = () => {
  document.querySelector<HTMLElement>('.v-dialog .v-card-actions .v-btn:last-child')!.click()
  return flushPromises()
}
const push = (id: number, name: string) => {
  const beep = aBeep({ id, pip_id: id, user: { ...aBeep().user, id, name } })
  bus.emit('notification:PipNotification', { type: '', ...beep } as unknown as SocketNotification)
  return flushPromises()
}
const accepted = { data: { success: true } }

it("waits for this client's check-in, whoever else comes, and sends one request", async () => {
  const { sent, answer } = await open()
  expect(text()).toContain('(Check-in)')
  await press()
  await press()
  await answer(accepted)
  await press()
  await push(6, 'Adam')
  expect(text()).toContain('Check-in is being recorded')
  await push(5, 'Eva')
  expect(text()).not.toContain('Check-in is being recorded')
  expect(text()).not.toContain('Register manual')
  expect(sent).toHaveLength(1)
})

it('is done when the check-in comes before the answer', async () => {
  const { sent, answer } = await open()
  await press()
  await push(5, 'Eva')
  await answer(accepted)
  expect(text()).not.toContain('Register manual')
  expect([sent.length, told.mock.calls.length]).toEqual([1, 0])
})

it.each<[what: string, reply: Reply, message: unknown]>([
  ['a refusal', { data: { success: false, pip_status_text: 'No active membership' } }, [['No active membership']]],
  ['a failure', { status: 422, data: { errors: { client: ['Blocked'] } } }, { client: ['Blocked'] }],
])('tells %s, and can be tried again', async (_, reply, message) => {
  const { sent, answer } = await open()
  await press()
  await answer(reply)
  expect(told.mock.calls).toEqual([[message]])
  await press()
  expect(sent).toHaveLength(2)
})

it("hands the next member's card to the desk once the check-in is done", async () => {
  const scanned = vi.fn()
  bus.on('scanAtDesk', scanned)
  const { answer } = await open()
  await typeCode('10042001')
  await press()
  await answer(accepted)
  await typeCode('10042002')
  expect([scanned.mock.calls.length, text()]).toEqual([0, expect.stringContaining('Check-in is being recorded')])
  await push(5, 'Eva')
  await typeCode('10042003')
  expect(scanned.mock.calls).toEqual([['10042003']])
})

it('closes with the answer when nothing can be pushed', async () => {
  const { answer } = await open()
  const done = vi.fn()
  bus.on('notifyActionSuccess', done)
  useRoot().hearsPushes = false
  await press()
  await answer(accepted)
  expect(done).toHaveBeenCalledOnce()
})

it('tells that a check-in failed also when the next client is asked for', async () => {
  const { answer } = await open()
  await press()
  bus.emit('manualBeepClient', [6, 'Adam', 'in'])
  await answer({ status: 422, data: { errors: { client: ['Blocked'] } } })
  expect(told.mock.calls).toEqual([[{ client: ['Blocked'] }]])
})

it('still waits when it is opened again for the same client: a second press would check out', async () => {
  const { sent, answer } = await open()
  await press()
  await answer(accepted)
  bus.emit('manualBeepClient', [5, 'Eva', 'in'])
  await flushPromises()
  expect(text()).toContain('Check-in is being recorded')
  await press()
  expect(sent).toHaveLength(1)
  await push(5, 'Eva')
  expect(text()).not.toContain('Register manual')
})
