/*
 * Lets the shared payment handling work with Wordline: it looks a payment up by id, judges its
 * status and can send it to the terminal again.
 */
import { tellChange } from '@/core/changes'
import { t } from '@/platform/texts'
import { useWordline } from '@/store/wordline'
import { askAgain, isOpenEnded, type Terminal } from './awaited'

export const wordline: Terminal = {
  kind: 'wordline',
  /** If the service doesn't know the payment, this throws, since "not paid" could lead to a second charge. */
  async resultOf(id) {
    const { wordline_payment: payment } = (await useWordline().getPayment([id])).data
    if (!payment) throw new Error(`No Wordline payment ${id}`)
    // Undefined means that there is no result yet, so `useFollowedPayment` keeps waiting instead
    // of calling `finish`.
    return isOpenEnded(payment) ? undefined : payment.status
  },
  isSuccess: (status) => status === 'paid',
  // Without a status nobody knows how the payment ended, so it can't be repeated.
  failureOf: (status) => ({ text: t('dotypay_result_codes.unknown_error'), canRepeat: Boolean(status) }),
  pushOf: (wordline_payment_id, amount, status) => ({
    type: 'WordlineTerminalStatusNotification',
    show: status === undefined,
    amount,
    wordline_payment_id,
    status,
  }),
}

export async function repeatPayment(id: number, amount: number) {
  const { data } = await askAgain(wordline, id, amount, () => useWordline().repeatPayment([id]))
  tellChange('done', 'initItems', data.messages)
}
