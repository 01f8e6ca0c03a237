import { formatMoney, prettifyCurrency } from '@/core/formats'
import { hasText, t } from '@/platform/texts'
import type { ComgatePayment, StripeCharge } from '@/store/online-payments'

/** What was paid and given back, in hundredths, so that nothing is lost in fractions. */
export interface Paid {
  id: number | string
  amount: number
  refunded: number
  /** As the gateway writes it. */
  currency: string
}

const cents = (amount: number | string) => Math.round(Number(amount) * 100)

export const paidByStripe = ({ id, amount, amount_refunded, currency }: StripeCharge): Paid => ({
  id,
  amount,
  refunded: amount_refunded,
  currency,
})

/** Comgate's amounts are in the gym's currency, and may come as texts. */
export const paidByComgate = ({ id, amount, amount_refunded }: ComgatePayment, currency = ''): Paid => ({
  id,
  amount: cents(amount),
  refunded: cents(amount_refunded),
  currency,
})

export const leftOf = ({ amount, refunded }: Paid) => Math.max(0, amount - refunded)

export const leftText = (paid: Paid) =>
  leftOf(paid)
    ? `${t('amount_remaining_to_full_refund')} ${formatMoney(leftOf(paid) / 100, paid.currency)}`
    : t('payment_was_refunded_in_maximum_amount')

export const isRefunded = ({ refunds }: StripeCharge) => Boolean(refunds?.data.length)

/** The gateway takes its fee in the currency of the gym's balance there. */
export const feeOf = ({ balance_transaction: balance }: StripeCharge) =>
  balance ? formatMoney(balance.fee / 100, balance.currency) : undefined

/** What is left to the gym. Amounts in two currencies can't be set off against each other. */
export function netOf(charge: StripeCharge): { text: string; look?: string } {
  const { amount, amount_refunded, currency, balance_transaction: balance } = charge
  if (!balance) return { text: isRefunded(charge) ? `- ${prettifyCurrency(currency)}` : '-' }
  if (!isRefunded(charge)) return { text: formatMoney(balance.net / 100, balance.currency), look: 'text-success' }
  if (balance.currency !== currency) return { text: '-' }
  const net = amount - amount_refunded - balance.fee
  const look = net > 0 ? 'text-success' : net < 0 ? 'text-error' : undefined
  return { text: formatMoney(net / 100, currency), look }
}

/** What was paid for. */
export function typeText(type: string) {
  const key = `stripe_connectables.${type}`
  return t(hasText(key) ? key : 'stripe_connectables.undefined')
}

/** What was paid for, by its class path in the service. */
export const chargeableText = (path?: string | null) =>
  typeText(path?.includes('Ticket') ? 'ticket' : path?.includes('MembershipPayment') ? 'membership_payment' : '')
