import { roundTwoDecimals } from '@/core/formats'
import type { GymOrderItem } from '@/store/gym-orders'

/** The price of one card in euro, without VAT, in an order of up to `upTo` cards. */
const prices = [
  { upTo: 100, home: 1.92, abroad: 2.79 },
  { upTo: 300, home: 1.79, abroad: 2.59 },
  { upTo: 500, home: 1.65, abroad: 2.49 },
  { upTo: 700, home: 1.59, abroad: 2.39 },
  { upTo: 1000, home: 1.49, abroad: 2.19 },
]
const finishes: { [variant in GymOrderItem['variant']]?: number } = { brushed_aluminum: 1.35 }
const extras: { [additional in GymOrderItem['additional'] & string]?: number } = {
  '3d_logo_one_side': 1.25,
  '3d_logo_two_sides': 1.45,
}

export function cardPrice(
  { quantity, variant, additional }: Pick<GymOrderItem, 'quantity' | 'variant' | 'additional'>,
  locale?: string,
) {
  const price = prices.find(({ upTo }) => quantity <= upTo)![locale === 'en' ? 'abroad' : 'home']
  return roundTwoDecimals(price * ((finishes[variant] ?? 1) * (extras[additional!] ?? 1)))
}
