/*
 * Checks how a card sale is traced to its payment on a terminal, above all when no push tells of
 * it. `sell` hands `followCard` a request that has already succeeded, and fake timers then move
 * the lookups on. A fake service gives the sale's record, the latest payments and their results as
 * far as a case needs them. What is found comes back as `lostPush` events, which `told` gathers.
 */
import { AxiosError } from 'axios'
import { beforeEach, expect, it, vi } from 'vitest'
import { currentAlert } from '@/core/alerts'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import { useDotypay } from '@/store/dotypay'
import { fakeService, type Reply } from '../../../tests/fakeService'
import { followCard } from './followCard'

const RECORD = 'POST api/v2/manager/receipts/order/sale'
const sold = '2026-12-24 17:30:00'

let told: unknown[]
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The default terminal is what makes a card sale without a `terminalId` an expected one, whose
  // missing push is overdue after five seconds.
  Object.assign(useDotypay(), {
    dotypayConnect: { payment_methods: ['card_payment'] },
    terminals: [{ id: 3, poi_id: 'Desk', default_terminal: true }],
  })
  told = []
  // Drops `type`, which `pushOf` puts first. The rest follows the order of its properties, so for
  // Dotypay a row is the payment's stage, amount, id and result.
  bus.on('lostPush', (push) => told.push(Object.values(push).slice(1)))
})

const record = (data: object): Reply => ({ data: { data: { created_at: sold, ...data } } })
const resultCode = (ResultCode: number): Reply => ({
  data: { payment_info: { SaleToPOIResponse: { TransactionStatusResponse: { ResultCode } } } },
})
const aPayment = (id: number, amount: number, created_at: string) => ({ id, amount, created_at, status: 'failed' })
/**
 * Without a `terminalId` the default terminal is used. Null stays null, since a default value only
 * replaces undefined.
 */
const sell = (type: 'order' | 'client_ticket', terminalId?: number | null) =>
  followCard(Promise.resolve(), { method: 'card_payment', amount: 5, terminalId }, () => [type, 1])

// In the last case the sale is of 5 at 17:30:00. Payment 25 has another amount, and 23 came 28
// minutes earlier, where at most five seconds are allowed. That leaves 24, which has no result
// yet, so only its start is told.
it.each([
  [
    'products on a Dotypay terminal',
    'order',
    {
      [RECORD]: record({ dotypay_payment: { id: 21, amount: 5 } }),
      'GET api/v2/manager/dotypay/payments/21': resultCode(204),
    },
    [
      ['payment_initialized', 5, 21, undefined],
      ['payment_finished', 5, 21, 204],
    ],
  ],
  [
    'products on a Wordline terminal',
    'order',
    {
      [RECORD]: record({ wordline_payment: { id: 22, amount: 5 } }),
      'GET api/v2/manager/wordline-payments/22': { data: { wordline_payment: { id: 22, status: 'paid' } } },
    },
    [
      [true, 5, 22, undefined],
      [false, 5, 22, 'paid'],
    ],
  ],
  [
    'a membership, among the payments of other sales',
    'client_ticket',
    {
      [RECORD]: record({ payment_method: 'card_payment', discounted_price: 5 }),
      'GET api/v2/manager/dotypay/payments/latest': {
        data: {
          latest_payments: [
            aPayment(25, 7, '2026-12-24 17:30:02'),
            aPayment(24, 5, '2026-12-24 17:30:01'),
            aPayment(23, 5, '2026-12-24 17:02:00'),
          ],
        },
      },
      'GET api/v2/manager/dotypay/payments/24': { data: { payment_info: null } },
    },
    [['payment_initialized', 5, 24, undefined]],
  ],
] as const)('finds out without pushes how the card pays %s', async (_, type, answers, news) => {
  useRoot().hearsPushes = false
  fakeService(answers)
  await sell(type)
  await vi.advanceTimersByTimeAsync(0)
  expect(told).toEqual(news)
})

// In the first case a push with the sale's amount ends the search. In the second no push is
// expected, so none can be overdue, and without a lookup there is no doubt to warn of.
it.each([
  ['whose terminal asks for the card at once', undefined, true],
  ['that no known terminal takes', null, false],
])('asks nothing about a sale %s', async (_, terminalId, isPushed) => {
  const sent = fakeService({})
  const sale = sell('order', terminalId)
  if (isPushed) bus.emit('notification:DotypayPaymentStatusNotification', { type: '', payment_id: 31, amount: 5 })
  await sale
  // Far beyond the 30 seconds of `LIMIT`, so a late lookup or warning would show.
  await vi.advanceTimersByTimeAsync(120_000)
  expect([sent, currentAlert.value]).toEqual([[], undefined])
})

it.each([
  ['waits for the card', { data: { payment_info: null } }, [['payment_initialized', 5, 51, undefined]]],
  ['has ended, and may be an earlier one', resultCode(0), []],
])('finds the payment of a sale whose answer was lost only if it %s', async (_, answer, news) => {
  useRoot().hearsPushes = false
  fakeService({
    'GET api/v2/manager/dotypay/payments/latest': { data: { latest_payments: [aPayment(51, 5, sold)] } },
    'GET api/v2/manager/dotypay/payments/51': answer,
  })
  const lost = new AxiosError('Network Error', 'ERR_NETWORK', { method: 'post', hasLeft: true } as never)
  // The record from the callback isn't used here: without an answer `ask` turns to the newest
  // payment instead.
  await followCard(Promise.reject(lost), { method: 'card_payment', amount: 5 }, () => ['order', 1]).catch(() => {})
  await vi.advanceTimersByTimeAsync(0)
  expect(told).toEqual(news)
})

it('says that nobody knows whether the card has paid, until the service can tell', async () => {
  useRoot().hearsPushes = false
  let answer: Reply = { status: 503 }
  fakeService({ [RECORD]: () => answer, 'GET api/v2/manager/dotypay/payments/41': resultCode(0) })
  await sell('order')
  // `LIMIT` is over. The 503 left `ask` before it could clear `isInDoubt`, so `giveUp` warns and
  // goes on asking for the ten minutes of `OUTAGE`.
  await vi.advanceTimersByTimeAsync(30_000)
  expect(currentAlert.value).toMatchObject({ kind: 'warning', text: expect.stringContaining('may have gone through') })
  answer = record({ dotypay_payment: { id: 41, amount: 5 } })
  await vi.advanceTimersByTimeAsync(3_000)
  // The warning goes once the payment is known. The start is told before the end, so the result 0
  // comes last.
  expect([currentAlert.value, told.at(-1)]).toEqual([undefined, ['payment_finished', 5, 41, 0]])
})
