import { formatMoney } from '@/core/formats'
import type { OrderItem } from '@/store/orders'

/** "2x 1.60 € (- 10%)": how many, what one costs, and what is off. */
const lineText = ({ quantity, price, discount_percent: discount }: OrderItem['pivot']) =>
  `${quantity || 1}x ${formatMoney(price)}${Number(discount) ? ` (- ${discount}%)` : ''}`

export const entriesOf = (items: OrderItem[]) => items.map(({ name, pivot }) => ({ name, text: lineText(pivot) }))
