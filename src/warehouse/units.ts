import { t } from '@/platform/texts'
import { readNumber } from '@/shell/fields/numbers'
import type { Product, ProductUnit } from '@/store/products'

const names = {
  Piece: 'product_units.piece',
  Gram: 'product_units.gram',
  Kilogram: 'product_units.kilogram',
  Milliliter: 'product_units.mililiter',
  Liter: 'product_units.liter',
} as const

/** What a product can be measured in, in the order in which it is offered; without a unit it is "-". */
export const units = [null, ...(Object.keys(names) as ProductUnit[])]
export const unitName = (unit: ProductUnit | null) => (unit ? (names[unit] ? t(names[unit]) : unit) : '-')

const larger: Partial<Record<ProductUnit, ProductUnit>> = { Milliliter: 'Liter', Gram: 'Kilogram' }

/** How much of its unit one piece holds; staff may have typed a comma. */
export const pieceHolds = ({ quantity }: Pick<Product, 'quantity'>) => readNumber(String(quantity ?? ''), null) ?? 1

/** Removes the tiny errors of computed decimals: 3 × 0.1 gives 0.3. */
export const exact = (amount: number) => Number(amount.toPrecision(12))

/** An amount in a product's unit, as "(1.5 kg)". Empty for pieces, since their number needs no unit. */
export function writeAmount(amount: number, unit: ProductUnit | null): string {
  if (!unit || unit === 'Piece') return ''
  const next = Math.abs(amount) >= 1000 ? larger[unit] : undefined
  return `(${exact(next ? amount / 1000 : amount)}\u00a0${t(`dotypos_units_human.${next ?? unit}`)})`
}

/** How much a number of pieces holds in the product's unit, as "6000 ml". */
export function contentOf(pieces: number, product: Pick<Product, 'quantity' | 'dotypos_unit'>): string {
  const { dotypos_unit: unit } = product
  return `${exact(pieces * pieceHolds(product))} ${unit ? t(`dotypos_units_human.${unit}`) : ''}`.trim()
}
