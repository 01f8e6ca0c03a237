/*
 * Checks the rows of the sales and VAT reports, including how amounts are rounded and what the
 * closing row contains.
 */
import { expect, test } from 'vitest'
import { salesRows, vatRows } from './reports'

test('the sales report names discounts only where there are some, and ends with the total', () => {
  const sold = { quantity: 2, unit_price: 5, price_without_vat: 8.333, vat_amount: 20, vat: 1.667 }
  const rows = salesRows({
    orders: [
      { ...sold, name: 'Towel', discount_percent: 0, price_discounted: 10 },
      { ...sold, name: 'Water', discount_percent: 15, price_discounted: 8.5 },
    ],
    total: 18.5,
  })
  // The values are compared in the order of the columns, so moving a column fails here too.
  // Amounts become texts with two decimals, while the quantity and the VAT rate stay numbers.
  expect(rows.map(Object.values)).toEqual([
    ['Towel', '5.00', 2, '-', '8.33', 20, '1.67', '10.00'],
    ['Water', '5.00', 2, '15%', '8.33', 20, '1.67', '8.50'],
    ['Total', '-', '-', '-', '-', '-', '-', '18.50'],
  ])
})

test('the VAT report sums up what its rows show', () => {
  const rows = vatRows({
    vat_values: [
      { vat_amount: 21, price: 121, price_without_vat: 100, vat: 21 },
      { vat_amount: 10, price: 110, price_without_vat: 100, vat: 10 },
      { vat_amount: 0, price: 0.104, price_without_vat: 0.104, vat: 0 },
      { vat_amount: 5, price: 0.104, price_without_vat: 0.104, vat: 0 },
    ],
  })
  expect(rows[0]).toEqual({ vat_amount: '21.00', price: '121.00', price_without_vat: '100.00', vat: '21.00' })
  // The rows are rounded before they are added: 121.00 + 110.00 + 0.10 + 0.10 is 231.20, whereas
  // the exact prices add up to 231.208, which would show as 231.21.
  expect(rows.at(-1)).toEqual({ vat_amount: 'Total', price: '231.20', price_without_vat: '200.20', vat: '31.00' })
})
