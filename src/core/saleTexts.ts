import { hasText, t } from '@/platform/texts'
import { formatMoney } from './formats'

/** How something was paid. */
export function methodText(method: string) {
  const key = `payment_methods.${method}`
  return hasText(key) ? t(key) : method
}

/** "2x 1.60 € (10%)": number, price of one, discount. */
export const priceText = (count: number | null, price: number | string, discount: number | null) =>
  `${count || 1}x ${formatMoney(price)}${Number(discount) ? ` (${discount}%)` : ''}`
