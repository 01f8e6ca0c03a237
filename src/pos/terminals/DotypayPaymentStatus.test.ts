/*
 * Plays the part of the terminal and the push messages for the payment dialog, and checks what
 * staff see and what the service is told. Tests emit the bus events for a start or an end, set
 * `answer` to what the terminal says when asked, and move the fake clock. The outcome is read from
 * the dialog, from `currentAlert`, from the status reports in `sent` and from the events in
 * `told`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { currentAlert } from '@/core/alerts'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import { storage } from '@/platform/storage'
import type { User } from '@/store/users'
import { fakeService, type Reply } from '../../../tests/fakeService'
import { isAwaited } from './awaited'
import DotypayPaymentStatus from './DotypayPaymentStatus.vue'

/**
 * In milliseconds. The dialog is still open one second before this time and has given up when it
 * is reached.
 */
const LIMIT = 63_000
const PATH = 'api/v2/manager/dotypay/payments'

/** What the terminal says of payment 7, when it is asked. */
let answer: () => Reply | Promise<Reply>
const result = (ResultCode: number): Reply => ({
  data: { payment_info: { SaleToPOIResponse: { TransactionStatusResponse: { ResultCode } } } },
})
let told: string[]
let sent: ReturnType<typeof fakeService>

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  useSession().setUser({ id: 1, account: { gym: { id: 1, currency: 'EUR' } } } as User)
  answer = () => ({ data: { payment_info: null } })
  sent = fakeService({
    'POST api/v2/manager/orders?page=1': { data: { orders: [] } },
    // Calls `answer` at the time of the request, so a test can change it after the dialog was
    // opened.
    [`GET ${PATH}/7`]: () => answer(),
    [`GET ${PATH}/8`]: { status: 503 },
    [`POST ${PATH}/7`]: {},
    [`POST ${PATH}/7/status`]: {},
    [`POST ${PATH}/8/status`]: {},
  })
  told = []
  // Keeps the events that start with `notify` or contain `Approval`, each with its payload as
  // JSON.
  bus.on('*', (event, payload) => /^notify|Approval/.test(event) && told.push(`${event} ${JSON.stringify(payload)}`))
})

afterEach(() => currentAlert.value?.answer(true))

function open() {
  mount(DotypayPaymentStatus, { attachTo: document.body })
  return flushPromises()
}
/**
 * The amount comes before the id in the payload. The comma expression returns the promise of
 * `flushPromises`, so awaiting the helper lets the dialog settle.
 */
const start = (id = 7, amount = 12.5) => (bus.emit('showDotypayPaymentStatus', [amount, id]), flushPromises())
const end = (code: number, id = 7, amount = 12.5) => (
  bus.emit('hideDotypayPaymentStatus', [amount, id, code]),
  flushPromises()
)
const wait = async (time: number) => (await vi.advanceTimersByTimeAsync(time), flushPromises())

const dialog = () => document.querySelector<HTMLElement>('.payment-dialog.v-overlay--active')
const shown = () => dialog()?.textContent?.replace(/\s+/g, ' ').trim()
const buttons = () => [...(dialog()?.querySelectorAll('button') ?? [])].map((one) => one.textContent!.trim())
async function press(name: string) {
  ;[...dialog()!.querySelectorAll('button')].find((one) => one.textContent!.trim() === name)!.click()
  await flushPromises()
}
/**
 * The id is the last but one part of the path: a call ending in '/7/status' with the status 'paid'
 * becomes ['7', 'paid'].
 */
const reports = () =>
  sent
    .filter(({ call }) => call.endsWith('/status'))
    .map(({ call, body }) => [call.split('/').at(-2), (body as { status: string }).status])

// The result decides both the text and whether another try is offered: 106 and 999 share a text,
// but only 106 can be repeated. Either way the payment is reported as failed.
it.each([
  [204, 'Transaction canceled by customer', true],
  [208, 'The terminal cannot connect to the server', false],
  [106, 'Unknown error', true],
  [999, 'Unknown error', false],
  [null as unknown as number, 'Unknown error', false],
])('after the result %s it says "%s"; another try: %s', async (code, text, canRepeat) => {
  await open()
  await start()
  expect(shown()).toContain('Payment in progress 12.50 €')
  await end(code)
  expect(shown()).toContain(`The payment was not completed 12.50 €${text}`)
  expect(buttons().includes('Repeat payment')).toBe(canRepeat)
  expect(reports()).toEqual([['7', 'failed']])
})

it('gives up after a while, but accepts a late success', async () => {
  await open()
  await start()
  await wait(LIMIT - 1000)
  expect([Boolean(shown()), reports()]).toEqual([true, []])
  await wait(1000)
  expect([shown(), reports()]).toEqual([undefined, [['7', 'failed']]])
  expect(currentAlert.value).toMatchObject({
    kind: 'error',
    text: expect.stringContaining('cancelled on the terminal'),
  })

  // The success overrides the failure already reported: the alert goes away, and 'paid' is sent
  // after 'failed'.
  await end(0)
  expect(currentAlert.value).toBeUndefined()
  expect(reports().at(-1)).toEqual(['7', 'paid'])
  expect(told).toEqual(['showDotyposPrintApprovalStatus [7,12.5]'])
})

it.each(['limit', 'cancel'])(
  'asks the service before it gives up (%s), and counts a payment that went through',
  async (reason) => {
    answer = () => result(0)
    await open()
    await start()
    await (reason === 'limit' ? wait(LIMIT) : press('Cancel payment'))
    expect([shown(), currentAlert.value, reports()]).toEqual([undefined, undefined, [['7', 'paid']]])
    expect(told).toEqual(['showDotyposPrintApprovalStatus [7,12.5]'])

    // The pushes come after all.
    await start()
    // The payment is already settled, so neither another start nor these results leave a dialog
    // open or send a second report.
    await end(0)
    await end(207)
    expect([reports().length, told.length, shown()]).toEqual([1, 1, undefined])
  },
)

it('counts a payment as paid when its terminal reports a failure, but has taken the money', async () => {
  answer = () => result(0)
  await open()
  await start()
  // The pushed failure doesn't settle the payment; the answer to the question that follows, here
  // 0, does.
  await end(207)
  expect([shown(), reports(), told.at(-1)]).toEqual([
    undefined,
    [['7', 'paid']],
    'showDotyposPrintApprovalStatus [7,12.5]',
  ])
})

it('never reports a payment as failed that is paid meanwhile, or that it could not ask about', async () => {
  let reply: (answer: Reply) => void
  // Holds the answer back until `reply` is called, so that the pushed success arrives between the
  // question and its answer, which then says 207.
  answer = () => new Promise((resolve) => (reply = resolve))
  await open()
  await start()
  await press('Cancel payment')
  await end(0)
  reply!(result(207))
  await flushPromises()
  expect([reports(), currentAlert.value]).toEqual([[['7', 'paid']], undefined])

  // Payment 8 is answered with status 503, so its end stays unknown: staff get a warning, and no
  // report is added.
  await start(8)
  await press('Cancel payment')
  expect([shown(), reports().length]).toEqual([undefined, 1])
  expect(currentAlert.value).toMatchObject({ kind: 'warning', text: expect.stringContaining('may have gone through') })
})

it('doesn’t mistake the payment of another desk for the followed one', async () => {
  await open()
  await start(8, 3)
  await wait(30_000)
  // Payment 7 starts 30 seconds after payment 8 and takes its place in the dialog, yet the success
  // of payment 8 is still reported.
  await start()
  await end(0, 8, 3)
  expect(shown()).toContain('Payment in progress 12.50 €')
  expect([reports(), told]).toEqual([[['8', 'paid']], ['showDotyposPrintApprovalStatus [8,3]']])

  // The failure of a payment that isn't the followed one becomes a message with its amount and
  // leaves the dialog alone.
  await end(204, 9, 4)
  expect(shown()).toContain('Payment in progress 12.50 €')
  expect(told.at(-1)).toContain('The payment was not completed (4.00\u00a0€)')

  await wait(LIMIT - 1000) // the newer payment has its own full time
  expect([Boolean(shown()), reports().length]).toEqual([true, 1])
  await wait(1000)
  expect(reports().at(-1)).toEqual(['7', 'failed'])

  await end(204, 9, 4) // nothing is followed any more
  expect([shown(), buttons()]).toEqual([expect.stringContaining('4.00 €'), ['Cancel payment', 'Repeat payment']])
})

it('repeats only a payment that was not paid, and only once', async () => {
  const charges = () => sent.filter(({ call }) => call === `POST ${PATH}/7`).length
  answer = () => result(204)
  await open()
  await end(204)
  await press('Repeat payment')
  expect([charges(), shown()]).toEqual([1, expect.stringContaining('not completed')])
  expect(buttons()).toEqual(['Cancel payment'])

  await start()
  await end(205)
  // From now on the answer is that the money was taken, so pressing repeat records the payment as
  // paid, and the number of charges stays at 1.
  answer = () => result(0)
  await press('Repeat payment')
  expect([charges(), shown(), reports().at(-1)]).toEqual([1, undefined, ['7', 'paid']])
  expect(told.at(-1)).toBe('showDotyposPrintApprovalStatus [7,12.5]')
})

it('shows nothing on a device that hides payments, but knows there for which card a terminal waits', async () => {
  storage.set('localSettings-blockPaymentNotifications', 1)
  const repeated = { id: 7, status: 'failed', created_at: '2026-01-01 08:00:00' }
  await open()
  await start()
  // Start and end are noted even though nothing is shown and the service is asked nothing, which
  // leaves `sent` empty.
  expect(isAwaited('dotypay', repeated)).toBe(true)
  await end(204)
  expect(isAwaited('dotypay', repeated)).toBe(false)
  expect([shown(), sent]).toEqual([undefined, []])
})
