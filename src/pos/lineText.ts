import { formatMoney } from '@/core/formats'
import { priceText } from '@/core/saleTexts'
import { countOf } from '@/core/sums'
import type { SaleItem } from '@/store/client-tickets'
import type { OrderItem } from '@/store/orders'

/** "2x 1.60 € (- 10%)": how many, what one costs, and what is off. */
const lineText = ({ quantity, price, discount_percent: discount }: OrderItem['pivot']) =>
  `${quantity || 1}x ${formatMoney(price)}${Number(discount) ? ` (- ${discount}%)` : ''}`

export const entriesOf = (items: OrderItem[]) => items.map(({ name, pivot }) => ({ name, text: lineText(pivot) }))

/** The lines of an open bill in words, to tell which of them a colleague has changed. */
export const wordsOf = (lines: SaleItem[]) =>
  lines.map((line) => `${line.name}: ${priceText(countOf(line), line.price, Number(line.discount))}`)
