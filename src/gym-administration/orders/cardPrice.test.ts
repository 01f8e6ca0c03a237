import { expect, it } from 'vitest'
import { cardPrice } from './cardPrice'

it.each([
  [100, 'matte', null, 'sk', 1.92],
  [200, 'glossy', null, 'pl', 1.79],
  [300, 'matte', null, 'cs', 1.79],
  [1000, 'matte', null, 'sk', 1.49],
  [200, 'brushed_aluminum', '3d_logo_one_side', 'sk', 3.02],
  [400, 'brushed_aluminum', '3d_logo_two_sides', 'sk', 3.23],
  [100, 'brushed_aluminum', '3d_logo_one_side', 'en', 4.71],
] as const)('%i %s cards with %s cost a gym of %s %f each', (quantity, variant, additional, locale, price) => {
  expect(cardPrice({ quantity, variant, additional }, locale)).toBe(price)
})
