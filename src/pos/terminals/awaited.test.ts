import { AxiosError } from 'axios'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { useRoot } from '@/store'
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
