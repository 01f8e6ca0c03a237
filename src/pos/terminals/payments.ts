import { showAlert, type Alert } from '@/core/alerts'
import { formatDateTime, formatMoney, useFormats, withCurrency } from '@/core/formats'
import { ageOf } from '@/core/gymTime'
import { t } from '@/platform/texts'
import type { DotypayPayment } from '@/store/orders'
import { isAwaited } from './awaited'

/** Writes an amount that a terminal has reported. It is mostly a number, but may be text. */
export const amountText = (amount: number | string) =>
  Number.isNaN(Number(amount)) ? withCurrency(String(amount), useFormats().currency) : formatMoney(amount)

/** Says that a payment went through, also one of another desk. A newer message replaces an older one. */
export const tellPaid = (amount: number | string) =>
  void showAlert({
    kind: 'success',
    title: t('payment_successful'),
    text: `${t('payment_has_been_finished')} (${amountText(amount)})`,
    about: 'paid',
  })

/** After an hour a terminal isn't asked again for the same payment. */
export const isRecent = (payment: { created_at: string }) => ageOf(payment) < 60 * 60_000

/**
 * The message about how a payment has ended. While the terminal still waits for the card, it doesn't say "failed",
 * since somebody would take cash as well.
 */
export function outcomeOf(payment: DotypayPayment, wasPaid: boolean): Alert {
  const text = `${formatDateTime(payment.created_at)} (${amountText(payment.amount)})`
  if (wasPaid) return { kind: 'success', title: t('payment_successful'), text }
  return isAwaited('dotypay', payment)
    ? { kind: 'warning', title: t('payment_in_progress'), text }
    : { kind: 'error', title: t('payment_failed'), text }
}
