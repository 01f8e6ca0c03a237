import { tellChange } from '@/core/changes'
import { useWordline } from '@/store/wordline'
import { askAgain } from './awaited'

/**
 * Asks the service whether a payment went through. If it doesn't know the payment, this throws, since "not paid" could
 * lead to a second charge.
 */
export async function isPaid(id: number) {
  const { wordline_payment: payment } = (await useWordline().getPayment([id])).data
  if (!payment) throw new Error(`No Wordline payment ${id}`)
  return payment.status === 'paid'
}

export async function repeatPayment(id: number) {
  const { data } = await askAgain('wordline', id, () => useWordline().repeatPayment([id]))
  tellChange('done', 'initItems', data.messages)
}
