import { methodText, priceText } from '@/core/saleTexts'
import { t } from '@/platform/texts'
import type { Product } from '@/store/products'
import type { Supply } from '@/store/supplies'
import { exact, pieceHolds, writeAmount } from '../units'

type Measured = Pick<Product, 'quantity' | 'dotypos_unit'>

/** A number of pieces, with what they hold: "3 (1.5 l)". */
export const writePieces = (count: number, product?: Measured) =>
  `${count} ${product ? writeAmount(count * pieceHolds(product), product.dotypos_unit) : ''}`.trim()

/** The stock after a movement. */
export const finalState = ({ original_state, count }: Supply) => exact(original_state - count)

const isSale = ({ receipt_card_id, type }: Supply) =>
  !receipt_card_id && type !== 'stock_deduct' && type !== 'stocktaking'

export const priceOf = (supply: Supply) =>
  isSale(supply) ? priceText(supply.count, supply.price ?? 0, supply.discount) : '-'

/** Why the stock has changed. For a sale, it is the payment method. */
export function reasonOf({ receipt_card_id, type, payment_method }: Supply) {
  if (receipt_card_id) return t('manual_movement')
  if (type === 'stock_deduct') return t('stock_deduct')
  return payment_method ? methodText(payment_method) : '-'
}
