/*
 * Follows a receipt line from the first piece of a product through typed counts and prices to the
 * sum and the prices with VAT. The tests share one line, which works because each function returns
 * new lines and leaves its input as it was.
 */
import { expect, it } from 'vitest'
import type { Product } from '@/store/products'
import type { ReceiptCardItem } from '@/store/receipt-cards'
import { addPiece, changeLine, sumOf, withVat } from './receiptLines'

const flour = {
  id: 1,
  name: 'Flour',
  quantity: '0,5',
  dotypos_unit: 'Kilogram',
  tax: null,
  price: 10,
  sum: 3,
} as Product
const [line] = addPiece([], flour) as [ReceiptCardItem]
const figures = ({ pivot }: ReceiptCardItem) => [
  pivot.count,
  Number(pivot.purchase_price),
  Number(pivot.purchase_price_total),
]

it('starts with one piece at the price of the product, and counts the next ones on the same line', () => {
  expect(line).toMatchObject({ original_stock: 1.5, tax: 0 })
  expect(addPiece([line], flour).map(figures)).toEqual([[2, 10, 20]])
  expect(addPiece([], { ...flour, sum: 0 })[0]).toMatchObject({ original_stock: 0 })
})

// 3 × 3.335 = 10.005 becomes 10.01, while a typed total of 10 stays and gives 10 / 3 = 3.33. A
// count of 0 is priced as one piece.
it.each<[Partial<ReceiptCardItem['pivot']>, number, number]>([
  [{ count: 3, purchase_price: 3.335 }, 3.335, 10.01],
  [{ count: 3, purchase_price_total: 10 }, 3.33, 10],
  [{ count: 0 }, 10, 10],
  [{ count: -2 }, 10, -20],
])('works out the other price when staff type %j', (typed, price, total) =>
  expect(figures(changeLine(line, typed)).slice(1)).toEqual([price, total]),
)

it('leaves an emptied price empty', () => {
  const emptied = changeLine(line, { purchase_price: '' })
  expect(emptied.pivot.purchase_price_total).toBe('')
  // A single empty price turns the whole sum into NaN, which is written as "-".
  expect([sumOf([line, emptied], 'purchase_price'), sumOf([line, line], 'purchase_price')]).toEqual(['-', '20.00'])
  expect(withVat([emptied])[0]!.pivot.purchase_price).toBe('')
})

it.each([
  [9.99, 20, '11.99'],
  ['10', 21, '12.10'],
  [9.99, 0, '9.99'],
  [9.99, '', '9.99'],
])('stores %s at a rate of %j as %s', (purchase_price, tax, stored) => {
  // Only the price of a piece gets the VAT, 9.99 × 1.2 = 11.99; the total passes through
  // unchanged.
  const [sent] = withVat([{ ...line, tax, pivot: { count: 2, purchase_price, purchase_price_total: '20.00' } }])
  expect(sent!.pivot).toEqual({ count: 2, purchase_price: stored, purchase_price_total: '20.00' })
})
