/*
 * Checks when a payment counts as waiting for its card, and what happens when the card is asked
 * for again. Payments that the page hasn't seen starting are judged by their status and age, the
 * others by their entry in the store of starts. The tests replace `send`, the request to the
 * terminal, to count its calls or to let it fail, while a fake service answers the lookups around
 * it.
 */
import { AxiosError } from 'axios'
import dayjs from 'dayjs'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { useGymTime } from '@/core/gymTime'
import { bus } from '@/platform/bus'
import { http } from '@/platform/http'
import { useRoot } from '@/store'
import { fakeService } from '../../../tests/fakeService'
import { askAgain, isAwaited, stopAwaiting } from './awaited'
import { wordline } from './wordline'

const aPayment = (id: number, status: string, secondsAgo: number) => ({
  id,
  status,
  created_at: dayjs().subtract(secondsAgo, 'second').format('YYYY-MM-DD HH:mm:ss'),
})

// The limit is `PATIENCE`, 63 seconds: 10 lies within it, 90 doesn't. A failed payment waits at no
// age.
it.each([
  ['created', 10, true],
  ['created', 90, false],
  ['created', 30 * 60, false],
  ['created', 2 * 60 * 60, false],
  ['failed', 10, false],
])(
  'knows after a reload of the page whether a payment that is %s since %i s waits for its card',
  (...[status, age, is]) => expect(isAwaited('wordline', aPayment(901, status, age))).toBe(is),
)

describe('on a device whose clock is wrong', () => {
  /** Hears what time it is by the service's clock, which is some minutes ahead of the device's. */
  const hear = (minutes: number) => {
    fakeService({ 'GET time': { headers: { date: dayjs().add(minutes, 'minute').toDate().toUTCString() } } })
    return http.get('time')
  }
  // Brings the service's time back to the device's, so that the difference doesn't reach later
  // tests.
  afterEach(() => hear(0))

  it.each([
    ['by ten minutes', 10, 10],
    ['by the seven hours of another time zone', 0, 7 * 60],
  ])('knows %s that a terminal waits', async (_, ahead, zone) => {
    await hear(ahead)
    // A negative age lies in the future: for a zone of 420 minutes the payment is stamped seven
    // hours ahead of the device.
    useGymTime().learn(aPayment(0, 'paid', -zone * 60)) // a check-in was pushed
    // Shifted by the same zone, so that the real ages stay 20 and 200 seconds, one on each side of
    // `PATIENCE`.
    const started = (secondsAgo: number) => aPayment(903, 'created', secondsAgo - zone * 60)
    expect([20, 200].map((age) => isAwaited('wordline', started(age)))).toEqual([true, false])
  })
})

const SALES = 'POST api/v2/manager/orders?page=1'
const MEMBERSHIPS = 'POST api/v2/manager/tickets/sales?page=1'
const noSales = { [SALES]: { data: { orders: [] } }, [MEMBERSHIPS]: { data: { sales: [] } } }

it.each([
  ['products', 'cash', 0],
  ['products', 'card_payment', 1],
  ['a membership', 'bank_transfer', 0],
])('after a sale of %s was recorded as paid by %s, asks for the card again %i times', async (...row) => {
  const [what, payment_method, times] = row
  const sold = [{ id: 1, payment_method, wordline_payment: { id: 905 } }]
  fakeService({
    [SALES]: { data: { orders: what === 'products' ? sold : [] } },
    // Staff may see the one kind of sales, and not the other.
    [MEMBERSHIPS]: what === 'products' ? { status: 403 } : { data: { sales: sold } },
  })
  const send = vi.fn(async () => {})
  // `askAgain` rejects when the sale was paid in another way. Only the number of requests counts
  // here, so the error is dropped.
  await askAgain(wordline, 905, 5, send).catch(() => {})
  expect(send).toHaveBeenCalledTimes(times)
  stopAwaiting('wordline', 905)
})

it('asks for the card again also for staff who may not see all sales', async () => {
  // The refusal ends the search before memberships are looked up, so they need no answer here.
  // `checkUnpaid` lets a 403 pass, while other errors would stop the repetition.
  fakeService({ [SALES]: { status: 403 } })
  const send = vi.fn(async () => {})
  await askAgain(wordline, 906, 5, send).catch(() => {})
  expect(send).toHaveBeenCalledOnce()
  stopAwaiting('wordline', 906)
})

it('blocks another try after a request that may have arrived, but not after a refusal', async () => {
  fakeService(noSales)
  // Failed and five minutes old, it wouldn't count as waiting by itself. Only the entry that
  // `askAgain` makes can turn the answer to true.
  const payment = aPayment(902, 'failed', 300)
  const lost = new AxiosError('Network Error', 'ERR_NETWORK', { method: 'post', hasLeft: true } as never)
  useRoot().hearsPushes = true
  await expect(askAgain(wordline, 902, 5, () => Promise.reject(lost))).rejects.toBe(lost)
  expect(isAwaited('wordline', payment)).toBe(true)
  stopAwaiting('wordline', 902)
  // A plain error shows that nothing has reached the terminal, so `askAgain` takes its entry back.
  await expect(askAgain(wordline, 902, 5, () => Promise.reject(new Error('refused')))).rejects.toThrow('refused')
  expect(isAwaited('wordline', payment)).toBe(false)
})

it('follows a payment whose repetition got no answer, since the card may be charged', async () => {
  vi.useFakeTimers()
  useRoot().hearsPushes = false
  // The first lookup still finds the former failure. After a lost answer that proves nothing, so
  // `ask` gives no news and is called again. The second finds the payment open, and its start is
  // told.
  const statuses = ['failed', 'created']
  fakeService({
    ...noSales,
    'GET api/v2/manager/wordline-payments/904': () => ({
      data: { wordline_payment: { id: 904, status: statuses.shift() } },
    }),
  })
  const told = vi.fn()
  bus.on('lostPush', told)
  const lost = new AxiosError('Network Error', 'ERR_NETWORK', { method: 'post', hasLeft: true } as never)
  await askAgain(wordline, 904, 5, () => Promise.reject(lost)).catch(() => {})
  await vi.advanceTimersByTimeAsync(0)
  expect(told).not.toHaveBeenCalled() // so the former try has ended
  await vi.advanceTimersByTimeAsync(3000)
  expect(told).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ show: true, wordline_payment_id: 904 }))
})
