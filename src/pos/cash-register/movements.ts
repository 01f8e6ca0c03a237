/*
 * Puts a cash movement into words: what caused it, how much went in or out, and what was sold.
 */
import { formatMoney } from '@/core/formats'
import { t } from '@/platform/texts'
import type { CashRegisterMovement } from '@/store/cash-register-movements'
import type { Order } from '@/store/orders'
import type { Sale } from '@/store/sales'
import { entriesOf } from '../lineText'

/** What caused a movement. */
export function kindOf({ movable_type }: CashRegisterMovement) {
  if (!movable_type) return t('manual_movement')
  // Whatever has a type without "Order" in it counts as a membership charge.
  return movable_type.includes('Order') ? t('sale') : t('stripe_connectables.ticket_charge')
}

/** "+20.00 €" went in, "-20.00 €" was taken out. */
export const signed = (amount: number | string) => `${Number(amount) < 0 ? '' : '+'}${formatMoney(amount)}`

/**
 * A record can be gone while its type remains. Such a movement keeps its kind but, like a manual
 * one, gets a single line with its own amount.
 */
export function detailsOf({ movable, movable_type, amount }: CashRegisterMovement) {
  if (movable && movable_type?.includes('Order')) return entriesOf((movable as Order).items)
  if (movable && movable_type?.includes('Sale')) {
    const { name, discounted_price } = movable as Sale
    return [{ name, text: formatMoney(discounted_price) }]
  }
  return [{ name: t('manual_movement'), text: formatMoney(amount) }]
}
