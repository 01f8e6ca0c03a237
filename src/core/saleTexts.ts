import { hasText, t } from './texts'

/** How something was paid. */
export function methodText(method: string) {
  const key = `payment_methods.${method}`
  return hasText(key) ? t(key) : method
}

/** "2x 1.6 (10%)": how many, what one costs, and what is off. */
export const priceText = (count: number | null, price: number | string, discount: number | null) =>
  `${count || 1}x ${price}${Number(discount) ? ` (${discount}%)` : ''}`
