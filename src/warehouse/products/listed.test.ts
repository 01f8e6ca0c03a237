/*
 * Checks the looks and texts that the product list draws from a product's stock, alarm and
 * purchase prices.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Product } from '@/store/products'
import { drawName, purchasePriceMark, stockLook } from './listed'

// A stock equal to its alarm warns already. Zero has no look even with an alarm, and a negative
// stock is an error without one.
it.each([
  [3, 3, 'text-warning'],
  [4, 3, 'text-success'],
  [4, null, 'text-success'],
  [0, 3, undefined],
  [-2, null, 'text-error'],
])('draws %s in stock with a warning at %s as %s', (sum, stock_alarm, look) =>
  expect(stockLook({ sum, stock_alarm })).toBe(look),
)

// An alarm of 5 pieces at 500 gives 2500. Without a quantity a piece counts as 1, so it stays 5.
it.each([
  [500, 'Low stock warning (2500)'],
  [null, 'Low stock warning (5)'],
])('warns in the unit of a product that holds %s', (quantity, tip) => {
  const product = { name: 'Water', stock_alarm: 5, quantity, products: [] as unknown } as Product
  expect(
    mount(() => drawName(product))
      .get('svg')
      .attributes('data-tip'),
  ).toBe(tip)
})

it.each([
  [0.7, 0.65, 'Purchase price: 0.70'],
  [null, 0.65, 'Purchase price (Average): 0.65'],
])('names the purchase price %s, on average %s', (purchase_price, purchase_prices_average, text) =>
  expect(purchasePriceMark({ purchase_price, purchase_prices_average } as Product).text).toBe(text),
)
