/*
 * Checks the words made of a cash movement: its kind, its detail lines and its signed amount.
 */
import { expect, it } from 'vitest'
import type { CashRegisterMovement } from '@/store/cash-register-movements'
import { detailsOf, kindOf, signed } from './movements'

/**
 * A quantity of 0 is written as "1x", and a discount of 0 leaves out the brackets.
 */
const items = [
  { name: 'Water', pivot: { quantity: 2, price: 1.2, discount_percent: 10 } },
  { name: 'Towel', pivot: { quantity: 0, price: 1.5, discount_percent: 0 } },
]
/**
 * Only the word "Order" or "Sale" inside the type counts, not what stands before it.
 */
const ORDER = 'Kavoro\\Order'
const SALE = 'Kavoro\\Sale'

it.each([
  ['a sale of products', ORDER, { items }, 'Sale', ['Water 2x 1.20 (- 10%)', 'Towel 1x 1.50']],
  ['a membership', SALE, { name: 'Monthly', discounted_price: 39 }, 'Membership charge', ['Monthly 39.00']],
  ['a membership that is gone', SALE, null, 'Membership charge', ['Manual transaction -20.00']],
  ['a person', null, null, 'Manual transaction', ['Manual transaction -20.00']],
])('tells that %s moved the cash', (_, movable_type, movable, kind, details) => {
  // Every row moves -20, but that amount shows only where there is no record: the membership shows
  // its own 39.00.
  const movement = { movable_type, movable, amount: -20 } as unknown as CashRegisterMovement
  expect(kindOf(movement)).toBe(kind)
  expect(detailsOf(movement).map(({ name, text }) => `${name} ${text}`)).toEqual(details)
})

// Amounts may come as text, and zero gets a plus.
it.each([
  [20, '+20.00'],
  [-20.5, '-20.50'],
  ['7.50', '+7.50'],
  [0, '+0.00'],
])('writes %s as %s', (amount, text) => expect(signed(amount)).toBe(text))
