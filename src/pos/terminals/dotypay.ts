import { hasText, t } from '@/core/texts'
import { useDotypay } from '@/store/dotypay'
import type { DotypayPayment } from '@/store/orders'
import { isAwaited, isOpenEnded } from './awaited'

/** A terminal's result codes are numbers, and only 0 is a success. None is none. */
export const isSuccess = (code: unknown) => String(code) === '0'

const REPEATABLE = [106, 204, 205, 206, 207, 210, 211, 300, 301]

/** Why a payment failed, and whether another try makes sense. */
export function failureOf(code: number) {
  const key = `dotypay_result_codes.${code}`
  return {
    text: t(hasText(key) ? key : 'dotypay_result_codes.unknown_error'),
    canRepeat: REPEATABLE.includes(Number(code)),
  }
}

/** Asks the terminal itself. As long as it waits for the card there is no answer. */
export async function isPaid(id: number) {
  const { payment_info: info } = (await useDotypay().getDotypayPayment([id])).data
  return isSuccess(info?.SaleToPOIResponse?.TransactionStatusResponse?.ResultCode)
}

/** They go one after another: what was reported last has to hold. */
let reports: Promise<unknown> = Promise.resolve()

/** Tells the service how a payment ended. A failure is nobody's business at the desk. */
export const reportPayment = (id: number, status: 'paid' | 'failed') =>
  (reports = reports.then(() => useDotypay().changePaymentStatus([id, status])).catch(() => {}))

/**
 * Asks the terminal about a payment of a list. A record that doesn't know its end is put right: nobody had heard it, and
 * only a payment that has failed can be tried again.
 */
export async function lookUp(payment: DotypayPayment) {
  const { id, status } = payment
  const wasPaid = await isPaid(id)
  if (wasPaid && status !== 'paid') await reportPayment(id, 'paid')
  if (!wasPaid && isOpenEnded(payment) && !isAwaited('dotypay', payment)) await reportPayment(id, 'failed')
  return wasPaid
}
