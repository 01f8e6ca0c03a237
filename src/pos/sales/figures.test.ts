/*
 * Checks the trend and average of sales figures, above all around zero and negative values.
 */
import { expect, test } from 'vitest'
import { averageOf, trendOf } from './figures'

// From -100 to -50 the difference 50 is divided by 100, not -100, hence +50%. A zero on either
// side gives 0%.
test.each([
  [1200, 1000, { isUp: true, difference: 200, percent: '+20%' }],
  [800, 1000, { isUp: false, difference: -200, percent: '-20%' }],
  [500, 0, { isUp: true, difference: 500, percent: '+0%' }],
  [0, 400, { isUp: false, difference: -400, percent: '0%' }],
  // A loss that became smaller is a gain.
  [-50, -100, { isUp: true, difference: 50, percent: '+50%' }],
])('%s after %s', (value, former, trend) => {
  expect(trendOf(value, former)).toEqual(trend)
})

test('the average is of all sales, and 0 without any', () => {
  expect(averageOf(1000, 20)).toBe(50)
  expect(averageOf(0, 0)).toBe(0)
})
