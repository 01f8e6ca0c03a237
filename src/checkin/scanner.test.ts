import dayjs from 'dayjs'
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { bus, type SocketNotification } from '@/platform/bus'
import { useRoot } from '@/store'
import type { Beep } from '@/store/beeps'
import type { Gym } from '@/store/gyms'
import { aBeep } from '../../tests/aBeep'
import { fakeService, type Reply } from '../../tests/fakeService'
import { typeCode } from '../../tests/typeCode'
import LoadBarcodeCardWrapper from './LoadBarcodeCardWrapper.vue'
import { cardOf } from './nfc'

const read = (code: string) => `POST api/v1/reader/pip/iron-vole/${code}/manual`
const LOOK_UP = 'POST api/v2/manager/clients/uuid/check'

async function open(loadAction: 'make_beep' | null = 'make_beep') {
  const card = mount(LoadBarcodeCardWrapper, { props: { loadAction }, attachTo: document.body })
  await vi.advanceTimersByTimeAsync(50)
  return card
}

const told = vi.fn()
const warned = vi.fn()
beforeEach(() => {
  vi.useFakeTimers()
  told.mockClear()
  warned.mockClear()
  bus.on('notifyActionError', told)
  bus.on('notifyActionWarning', warned)
  Object.assign(useRoot(), { myGym: { uuid: 'iron-vole' } as Gym, hearsPushes: true })
})

it('takes the next card before the last one is answered, and counts a card once that is read twice', async () => {
  let answer = () => {}
  const sent = fakeService({
    [read('12')]: async () => {
      await new Promise<void>((resolve) => (answer = resolve))
      return {}
    },
    [read('34')]: {},
  })
  await open()
  for (const code of ['', '12', '34', '12']) await typeCode(code)
  expect(sent.map(({ call }) => call)).toEqual([read('12'), read('34')])
  expect(warned.mock.calls).toEqual([[[[expect.stringContaining('has just been read')]]]])
  answer()
  await flushPromises()
})

it('remembers a card on every page', async () => {
  const sent = fakeService({ [read('12')]: {} })
  const page = await open()
  await typeCode('12')
  page.unmount()
  await open()
  await typeCode('12')
  expect(sent).toHaveLength(1)
})

it.each([
  ['a success', {}, 1],
  ['silence', 'silence', 1],
  ['an outage', { status: 503 }, 1],
  ['a refusal', { status: 422 }, 2],
] as const)('sends a second scan within ten seconds only after a refusal: %s', async (_, answer, requests) => {
  const sent = fakeService({ [read('12')]: answer })
  const scans = () => sent.filter(({ call }) => call === read('12')).length
  await open()
  await typeCode('12')
  await typeCode('12')
  expect(scans()).toBe(requests)
  await vi.advanceTimersByTimeAsync(10_000)
  await typeCode('12')
  expect(scans()).toBe(requests + 1)
})

it.each([
  ['somebody', { data: { client: { id: 5, user: { name: 'Eva' } }, beeps: [{ inout: 'in' }] } }, [5, 'Eva', 'out'], 1],
  ['nobody', { status: 404 }, undefined, 2],
  ['no answer', 'silence', undefined, 1],
  ['no permission', { status: 403 }, undefined, 1],
] as const)('asks before the check-in if the device is set to do so: %s', async (_, answer, asked, requests) => {
  localStorage.setItem('auth.barcodeScanAutoBeep', 'manual')
  const sent = fakeService({ [LOOK_UP]: answer, [read('12')]: {} })
  const dialog = vi.fn()
  bus.on('manualBeepClient', dialog)
  await open()
  await typeCode('12')
  expect(dialog.mock.calls[0]?.[0]).toEqual(asked)
  expect(sent).toHaveLength(requests)
})

const unpushed = (kind: string, fields: object) => ({ type: `Kavoro\\${kind}`, ...fields })
const eva = { client: { id: 5, user: { name: 'Eva' } }, beeps: [{ inout: 'out' }] }
const came = aBeep({ pip_id: 2, created_at: dayjs().format('YYYY-MM-DD HH:mm:ss') })
const left = aBeep({ pip_id: 1, inout: 'out', created_at: '2026-01-01 08:00:00' })
const adam = aBeep({ pip_id: 3, created_at: came.created_at, user: { ...aBeep().user, id: 6, name: 'Adam' } })
const entry = { id: 7, uuid: '12', action: 'lock_point:entry' }

it.each<[what: string, holder: Reply, beeps: Beep[], cards: Reply, push: object | undefined]>([
  [
    'a member',
    { data: eva },
    [adam, came, left],
    {},
    unpushed('PipNotification', { ...came, show_small_notification: true }),
  ],
  ['a member who was not let in', { data: eva }, [adam, left], {}, undefined],
  [
    'an entry card',
    { status: 404 },
    [],
    { data: { special_cards: [entry] } },
    unpushed('SpecialCardNotification', { special_card: { id: 7, action: entry.action } }),
  ],
  [
    'an unknown card',
    { status: 404 },
    [],
    { data: { special_cards: [] } },
    unpushed('CardNotification', { uuid: '12', new: true, no_redirect: 0 }),
  ],
  ['a card that a trainer may not look up', { status: 403 }, [], {}, undefined],
])('tells what a scan has done while no pushes come: %s', async (_, holder, beeps, cards, push) => {
  useRoot().hearsPushes = false
  const lost: unknown[] = []
  bus.on('lostPush', (one) => lost.push(one))
  fakeService({
    [LOOK_UP]: holder,
    [read('12')]: {},
    'GET api/v2/manager/dashboard': { data: { beeps } },
    'GET api/v2/owner/special-cards': cards,
  })
  await open()
  await typeCode('12')
  expect(lost).toEqual(push ? [push] : [])
  await vi.advanceTimersByTimeAsync(60_000)
  expect([lost.length, warned.mock.calls.length], 'nobody can know, and staff read that').toEqual(
    push ? [1, 0] : [0, 1],
  )
})

it.each([
  ['heard', 0],
  ['lost', 1],
])(
  'asks nothing while the channel works, and says after a gap only what nobody has heard: %s',
  async (what, doubts) => {
    const sent = fakeService({ [LOOK_UP]: { data: eva }, [read('12')]: {}, [read('34')]: {} })
    const hear = (beep: Beep) =>
      bus.emit('notification:PipNotification', { type: '', ...beep } as unknown as SocketNotification)
    await open()
    await typeCode('34')
    hear(adam)
    await vi.advanceTimersByTimeAsync(60_000)
    await typeCode('12')
    if (what === 'heard') hear(came)
    await vi.advanceTimersByTimeAsync(4_000)
    expect([sent.length, warned.mock.calls.length]).toEqual([2, 0])
    useRoot().hearsPushes = false
    await vi.advanceTimersByTimeAsync(60_000)
    expect(warned).toHaveBeenCalledTimes(doubts)
  },
)

it('asks after five seconds what a scan has done when nothing is heard, or staff would scan again', async () => {
  const lost = vi.fn()
  bus.on('lostPush', lost)
  fakeService({
    [LOOK_UP]: { data: eva },
    [read('12')]: {},
    'GET api/v2/manager/dashboard': { data: { beeps: [came] } },
  })
  await open()
  await typeCode('12')
  await vi.advanceTimersByTimeAsync(5_000)
  expect(lost).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ pip_id: came.pip_id }))
})

it('reports a scan that comes before the gym is loaded', async () => {
  const sent = fakeService({})
  useRoot().myGym = null
  await open()
  await typeCode('12')
  expect([sent.length, told.mock.calls.length]).toEqual([0, 1])
})

it('takes a code that is typed by hand, and drops half a code when the focus goes elsewhere', async () => {
  const card = await open(null)
  const press = async (key: string) => {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }))
    await vi.advanceTimersByTimeAsync(500)
  }
  for (const key of ['1', '2', 'Enter', '3']) await press(key)
  card.get<HTMLElement>('[tabindex]').element.blur()
  card.get<HTMLElement>('[tabindex]').element.focus()
  for (const key of ['4', '5', 'Enter']) await press(key)
  expect(card.emitted('eanLoaded')).toEqual([['12'], ['45']])
})

it('keeps the focus when a scanner ends its codes with Tab, too', async () => {
  const card = await open(null)
  const press = (key: string) => document.dispatchEvent(new KeyboardEvent('keydown', { key, cancelable: true }))
  const goesOn = [...'1234', 'Enter', 'Tab', ...'5678', 'Tab'].map(press)
  expect([card.emitted('eanLoaded'), goesOn]).toEqual([[['1234'], ['5678']], goesOn.map(() => false)])
  await vi.advanceTimersByTimeAsync(1000)
  expect(press('Tab'), 'a Tab without a code moves the focus').toBe(true)
})

it("writes a card's id as card readers do", () =>
  expect([cardOf([4, 162, -1]), cardOf([10])]).toEqual(['04a2ff', '0a']))

it('checks members in wherever the focus is, except in a search or a password', async () => {
  const sent = fakeService(Object.fromEntries([1, 2, 3].map((number) => [read(`000${number}`), {}])))
  await open()
  const focus = (tag: string, attributes = {}) => {
    const element = Object.assign(document.createElement(tag), { tabIndex: 0, ...attributes })
    document.body.append(element)
    element.focus()
    return element as HTMLInputElement
  }
  focus('button')
  await typeCode('0001')
  const field = focus('input', { value: 'Eva' })
  await typeCode('0002')
  focus('div', { className: 'v-overlay v-overlay--active' })
  await typeCode('0003')
  const search = focus('input', { value: '0008' })
  search.setAttribute('enterkeyhint', 'search')
  await typeCode('0004')
  focus('input', { type: 'password' })
  await typeCode('0005')
  expect(sent.map(({ call }) => call)).toEqual([read('0001'), read('0002'), read('0003')])
  expect([field.value, search.value]).toEqual(['Eva', '0004'])
})

it('takes no codes once its menu is closed, and leaves them to the desk again', async () => {
  const sent = fakeService({ [read('0003')]: {} })
  await open()
  const menu = Object.assign(document.createElement('div'), { className: 'v-overlay v-overlay--active' })
  document.body.append(menu)
  const benefit = mount(LoadBarcodeCardWrapper, { attachTo: menu })
  await vi.advanceTimersByTimeAsync(50)
  await typeCode('0001')
  ;(document.activeElement as HTMLElement).blur()
  await vi.advanceTimersByTimeAsync(100)
  await typeCode('0002')
  menu.className = 'v-overlay'
  await typeCode('0003')
  expect(benefit.emitted('eanLoaded')).toEqual([['0001'], ['0002']])
  expect(sent.map(({ call }) => call)).toEqual([read('0003')])
})
