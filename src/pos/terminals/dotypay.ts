import { hasText, t } from '@/platform/texts'
import { useDotypay } from '@/store/dotypay'
import type { DotypayPayment } from '@/store/orders'
import { isAwaited, isOpenEnded, isPaid, type Terminal } from './awaited'

/** Only the terminal's result code 0 means success. A missing code doesn't. */
export const isSuccess = (code: unknown) => String(code) === '0'

const REPEATABLE = [106, 204, 205, 206, 207, 210, 211, 300, 301]

/** Why a payment failed, and whether another try makes sense. */
function failureOf(code: number | string) {
  const key = `dotypay_result_codes.${code}`
  return {
    text: t(hasText(key) ? key : 'dotypay_result_codes.unknown_error'),
    canRepeat: REPEATABLE.includes(Number(code)),
  }
}

export const dotypay: Terminal = {
  kind: 'dotypay',
  /** Asks the terminal itself. */
  async resultOf(id) {
    const { payment_info: info } = (await useDotypay().getDotypayPayment([id])).data
    return info?.SaleToPOIResponse?.TransactionStatusResponse?.ResultCode
  },
  isSuccess,
  failureOf,
  pushOf: (payment_id, amount, result_code) => ({
    type: 'DotypayPaymentStatusNotification',
    payment_type: result_code === undefined ? 'payment_initialized' : 'payment_finished',
    amount,
    payment_id,
    result_code,
  }),
}

/** Reports are sent one after another, since the last one counts. */
let reports: Promise<unknown> = Promise.resolve()

/**
 * Tells the service how a payment ended. If that fails, no error is shown, since the desk couldn't do anything about
 * it.
 */
export const reportPayment = (id: number, status: 'paid' | 'failed') =>
  (reports = reports.then(() => useDotypay().changePaymentStatus([id, status])).catch(() => {}))

/**
 * Asks the terminal how a payment went, and corrects the service's record if it has missed the end. Only a payment that
 * is recorded as failed can be repeated.
 */
export async function lookUp(payment: DotypayPayment) {
  const { id, status } = payment
  const wasPaid = await isPaid(dotypay, id)
  if (wasPaid && status !== 'paid') await reportPayment(id, 'paid')
  if (!wasPaid && isOpenEnded(payment) && !isAwaited('dotypay', payment)) await reportPayment(id, 'failed')
  return wasPaid
}
