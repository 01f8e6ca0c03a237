import { AxiosError } from 'axios'
import dayjs from 'dayjs'
import { afterEach, describe, expect, it, vi } from 'vitest'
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

it.each([
  ['created', 10, true],
  ['created', 90, false],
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
  afterEach(() => hear(0))

  it.each([
    ['by ten minutes', 10, 10],
    ['by the seven hours of another time zone', 0, 7 * 60],
  ])('knows %s that a terminal waits', async (_, ahead, zone) => {
    await hear(ahead)
    const started = (secondsAgo: number) => aPayment(903, 'created', secondsAgo - zone * 60)
    expect([20, 200].map((age) => isAwaited('wordline', started(age)))).toEqual([true, false])
  })
})

it('blocks another try after a request that may have arrived, but not after a refusal', async () => {
  const payment = aPayment(902, 'failed', 300)
  const lost = new AxiosError('Network Error', 'ERR_NETWORK', { method: 'post', hasLeft: true } as never)
  useRoot().hearsPushes = true
  await expect(askAgain(wordline, 902, 5, () => Promise.reject(lost))).rejects.toBe(lost)
  expect(isAwaited('wordline', payment)).toBe(true)
  stopAwaiting('wordline', 902)
  await expect(askAgain(wordline, 902, 5, () => Promise.reject(new Error('refused')))).rejects.toThrow('refused')
  expect(isAwaited('wordline', payment)).toBe(false)
})

it('follows a payment whose repetition got no answer, since the card may be charged', async () => {
  vi.useFakeTimers()
  useRoot().hearsPushes = false
  const statuses = ['failed', 'created']
  fakeService({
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
