/*
 * Checks how amounts are written with their unit, and how much one piece holds.
 */
import { expect, it } from 'vitest'
import type { ProductUnit } from '@/store/products'
import { pieceHolds, writeAmount } from './units'

// The size without its sign decides on the larger unit, so -1500 g becomes -1.5 kg. Litres have no
// larger one.
it.each<[number, ProductUnit | null, string]>([
  [999, 'Milliliter', '(999 ml)'],
  [1000, 'Milliliter', '(1 l)'],
  [-1500, 'Gram', '(-1.5 kg)'],
  [2500, 'Liter', '(2500 l)'],
  [3 * 0.1, 'Kilogram', '(0.3 kg)'],
  [3, 'Piece', ''],
  [3, null, ''],
])('writes %s in %s as "%s"', (amount, unit, text) =>
  expect(writeAmount(amount, unit).replace('\u00a0', ' ')).toBe(text),
)

// Only a missing number falls back to 1; a quantity of 0 stays 0.
it.each([
  ['0,5', 0.5],
  [330, 330],
  [0, 0],
  ['', 1],
  [null, 1],
])('a piece whose unit quantity is %j holds %s', (quantity, holds) => expect(pieceHolds({ quantity })).toBe(holds))
