import { expect, it } from 'vitest'
import type { ComgatePayment, StripeCharge } from '@/store/online-payments'
import { feeOf, leftOf, netOf, paidByComgate } from './amounts'

const charge = (refunded: number, balance: Partial<StripeCharge['balance_transaction']> | null = {}) =>
  ({
    amount: 1000,
    amount_refunded: refunded,
    currency: 'eur',
    refunds: { data: refunded ? [{}] : [] },
    balance_transaction: balance && { fee: 40, net: 960, currency: 'eur', ...balance },
  }) as StripeCharge

it.each([
  ['untouched', charge(0), '0.40\u00a0€', '9.60\u00a0€', 'text-success'],
  ['refunded in part', charge(250), '0.40\u00a0€', '7.10\u00a0€', 'text-success'],
  ['refunded whole', charge(1000), '0.40\u00a0€', '-0.40\u00a0€', 'text-error'],
  ['refunded up to the fee', charge(960), '0.40\u00a0€', '0.00\u00a0€', undefined],
  ['without a balance', charge(0, null), undefined, '-', undefined],
  ['refunded without a balance', charge(250, null), undefined, '- €', undefined],
  [
    'in another currency',
    charge(0, { currency: 'czk', fee: 900, net: 24100 }),
    '9.00\u00a0Kč',
    '241.00\u00a0Kč',
    'text-success',
  ],
  ['refunded in another currency', charge(250, { currency: 'czk', fee: 900 }), '9.00\u00a0Kč', '-', undefined],
])('tells the fee and what is left to the gym of a charge %s', (_, paid, fee, text, look) => {
  expect(feeOf(paid)).toBe(fee)
  expect(netOf(paid)).toEqual({ text, look })
})

it.each([
  ['1000.00', '200.00', 80_000],
  [0.3, 0.1, 20],
  ['39', 39, 0],
  [39, null, 3900],
])('works out what is left of %s after %s', (amount, amount_refunded, left) => {
  expect(leftOf(paidByComgate({ amount, amount_refunded } as ComgatePayment, 'EUR'))).toBe(left)
})
