import { formatAmount, formatMoney } from '@/core/formats'
import type { Product } from '@/store/products'
import type { ReceiptCardItem } from '@/store/receipt-cards'
import { exact, pieceHolds } from '../units'

type Figures = ReceiptCardItem['pivot']

const isEmpty = (price: unknown) => price === '' || price === null || price === undefined
/** A line without a count counts as one piece. */
const piecesOf = ({ count }: Figures) => Number(count) || 1
const totalOf = (figures: Figures) =>
  isEmpty(figures.purchase_price) ? '' : formatAmount(Number(figures.purchase_price) * piecesOf(figures))

/** Changes a line by what staff have typed. A typed total gives the price of a piece; anything else gives the total. */
export function changeLine(line: ReceiptCardItem, typed: Partial<Figures>): ReceiptCardItem {
  const pivot = { ...line.pivot, ...typed }
  const { purchase_price_total: total } = pivot
  if (!('purchase_price_total' in typed)) pivot.purchase_price_total = totalOf(pivot)
  else pivot.purchase_price = isEmpty(total) ? '' : formatAmount(Number(total) / piecesOf(pivot))
  return { ...line, pivot }
}

/** The stock of a product in its own unit. */
export const stockOf = (product: Pick<Product, 'quantity' | 'sum'>) => exact(pieceHolds(product) * (product.sum || 0))

/** Adds a piece of a product to its line, or a new line. */
export function addPiece(lines: ReceiptCardItem[], product: Product): ReceiptCardItem[] {
  const index = lines.findIndex(({ id }) => id === product.id)
  if (index >= 0)
    return lines.map((line, at) => (at === index ? changeLine(line, { count: Number(line.pivot.count) + 1 }) : line))
  const { id, name, quantity, dotypos_unit, tax, price } = product
  const pivot = { count: 1, purchase_price: price, purchase_price_total: price }
  return [...lines, { id, name, quantity, original_stock: stockOf(product), dotypos_unit, tax: tax ?? 0, pivot }]
}

/** Adds the totals to the lines of a stored receipt, since the service doesn't store them. */
export const withTotals = (lines: ReceiptCardItem[]) => lines.map((line) => changeLine(line, {}))

/** Adds VAT to prices that were typed without it, since they are stored with it. */
export const withVat = (lines: ReceiptCardItem[]) =>
  lines.map((line) => {
    const { purchase_price: price } = line.pivot
    const purchase_price = isEmpty(price) ? price : formatAmount(Number(price) * (1 + Number(line.tax ?? 0) / 100))
    return { ...line, pivot: { ...line.pivot, purchase_price } }
  })

/** The sum of the lines, or "-" as long as a price is missing. */
export function sumOf(lines: ReceiptCardItem[], key: 'purchase_price' | 'purchase_price_total') {
  const prices = lines.map(({ pivot }) => pivot[key])
  const sum = prices.reduce<number>((all, price) => all + (isEmpty(price) ? NaN : Number(price)), 0)
  return sum ? formatMoney(sum) : '-'
}
