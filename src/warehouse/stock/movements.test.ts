/*
 * Runs stock movements through the functions that give the new stock, the price text and the
 * reason, and checks how pieces are written with their content.
 */
import { expect, it } from 'vitest'
import type { Supply } from '@/store/supplies'
import { finalState, priceOf, reasonOf, writePieces } from './movements'

const sale: Supply = {
  ...{ id: 1, original_state: 10, count: 2, price: 35, discount: 10, type: 'sale', payment_method: 'cash' },
  ...{ sold_at: '2026-12-20 10:00:00', evided_by: null, receipt_card_id: null },
}

it.each<[string, Partial<Supply>, number, string, string]>([
  ['a sale', {}, 8, '2x 35.00 (10%)', 'Cash'],
  ['a delivery', { receipt_card_id: 4, type: 'stock_deduct', count: -10 }, 20, '-', 'Manual transaction'],
  ['an ingredient', { type: 'stock_deduct', count: 0.3 }, 9.7, '-', 'Stock deduction'],
  ['a count', { type: 'stocktaking', payment_method: 'stocktaking' }, 8, '-', 'Stocktaking'],
])('tells what moved the stock: %s', (_, changed, final, price, reason) => {
  // The later spread wins, so a row names only what differs from the sale. The delivery's count of
  // -10 gives 10 - (-10) = 20.
  const supply = { ...sale, ...changed }
  expect([finalState(supply), priceOf(supply), reasonOf(supply)]).toEqual([final, price, reason])
})

// Ten pieces hold 3300 ml, which reaches 1000 and turns into litres; 990 ml doesn't, whatever its
// sign.
it.each([
  [-3, '-3 (-990 ml)'],
  [10, '10 (3.3 l)'],
])('writes %s pieces with what they hold', (count, text) =>
  expect(writePieces(count, { quantity: 330, dotypos_unit: 'Milliliter' }).replace('\u00a0', ' ')).toBe(text),
)
