import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus, type SocketNotification } from '@/platform/bus'
import { useRoot } from '@/store'
import { aBeep } from '../../../tests/aBeep'
import { fakeService, type Reply } from '../../../tests/fakeService'
import { typeCode } from '../../../tests/typeCode'
import ManualBeepDialog from './ManualBeepDialog.vue'

const CALL = 'GET api/v2/manager/beep/manual/5'
const IN_GYM = 'GET api/v2/manager/clients/filter/ingym'
const told = vi.fn()
const warned = vi.fn()
/** The ids of those who are in the gym. */
let present: number[] = []

beforeEach(() => {
  told.mockClear()
  warned.mockClear()
  present = []
  useRoot().hearsPushes = true
  bus.on('notifyActionError', told)
  bus.on('notifyActionWarning', warned)
})

/** The dialog for Eva, whose answer comes when the test says so. */
async function open(answers: Parameters<typeof fakeService>[0] = {}) {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  let answer: (reply: Reply) => void = () => {}
  const all = fakeService({
    ...answers,
    [CALL]: () => new Promise((resolve) => (answer = resolve)),
    [IN_GYM]: () => ({
      data: { clients: present.map((id) => ({ id })), clients_sauna: [], clients_solarium: [] },
    }),
  })
  mount(ManualBeepDialog, { global: { plugins: [router] }, attachTo: document.body })
  bus.emit('manualBeepClient', [5, 'Eva', 'in'])
  await flushPromises()
  const sent = () => all.filter(({ call }) => call === CALL).length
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
  expect(text(), "another member's check-in, with the locker, isn't shown").not.toContain('Adam')
  await push(5, 'Eva')
  expect(text()).not.toContain('Check-in is being recorded')
  expect(text()).not.toContain('Register manual')
  expect(sent()).toBe(1)
})

it('is done, too, when the check-in is pushed before the answer comes', async () => {
  const { sent, answer } = await open()
  await press()
  await push(5, 'Eva')
  await answer(accepted)
  expect(text()).not.toContain('Register manual')
  expect([sent(), told.mock.calls.length]).toEqual([1, 0])
})

it.each<[what: string, reply: Reply, message: unknown]>([
  ['a refusal', { data: { success: false, pip_status_text: 'No active membership' } }, [['No active membership']]],
  ['a failure', { status: 422, data: { errors: { client: ['Blocked'] } } }, { client: ['Blocked'] }],
])('tells %s until a second try goes well', async (_, reply, message) => {
  const overcome = vi.fn()
  bus.on('overcome', overcome)
  const { sent, answer } = await open()
  await press()
  await answer(reply)
  expect(told.mock.calls).toEqual([[message]])
  await press()
  expect([sent(), overcome.mock.calls.length]).toEqual([2, 0])
  await answer(accepted)
  expect(overcome).toHaveBeenCalledOnce()
})

it("closes at the next member's card once the check-in is done, but not before", async () => {
  const { answer } = await open()
  await press()
  await answer(accepted)
  await typeCode('10042002')
  expect(text()).toContain('Check-in is being recorded')
  await push(5, 'Eva')
  await typeCode('10042003')
  expect(document.querySelector('.v-dialog.v-overlay--active')).toBeNull()
})

it.each([
  ['in', [5], 'Check-out'],
  ['out', [], 'Check-in'],
] as const)('corrects the direction, and sends nothing, if the client is already %s', async (way, others, shown) => {
  const { sent, answer } = await open()
  bus.emit('manualBeepClient', [5, 'Eva', way])
  present = [...others]
  await press()
  expect([sent(), warned.mock.calls.length, text()]).toEqual([0, 1, expect.stringContaining(`(${shown})`)])
  await press()
  await answer(accepted)
  expect(sent(), 'a second press confirms the new direction').toBe(1)
})

it('checks nobody out after a check-in whose answer was lost', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const { sent, answer } = await open()
  await press()
  present = [5]
  await answer('silence')
  await vi.advanceTimersByTimeAsync(2_000) // for the notice to be read
  await press()
  expect([sent(), text()]).toEqual([1, expect.stringContaining('(Check-out)')])
})

it.each([
  ['shows the check-in', 'in', 'Membership active', 0],
  ['can be tried again when nobody knows', 'out', 'Register manual', 1],
] as const)('%s when its push is lost', async (_, latest, shown, doubts) => {
  vi.useFakeTimers()
  const { answer } = await open({
    'GET api/v2/manager/dashboard': { data: { beeps: [aBeep({ pip_id: 2, inout: latest }), aBeep()] } },
  })
  bus.on('lostPush', (lost) => bus.emit('notification:PipNotification', lost)) // as the frame does
  await press()
  await answer(accepted)
  await vi.advanceTimersByTimeAsync(4_000)
  expect(text()).toContain('Check-in is being recorded')
  await vi.advanceTimersByTimeAsync(60_000)
  expect([text(), warned.mock.calls.length]).toEqual([expect.stringContaining(shown), doubts])
  expect(text()).not.toContain('Check-in is being recorded')
})

it('reports a failed check-in even if the dialog shows another client by then', async () => {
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
  expect(sent()).toBe(1)
  await push(5, 'Eva')
  expect(text()).not.toContain('Register manual')
})
