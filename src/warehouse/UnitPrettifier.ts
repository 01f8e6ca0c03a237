/*
 * Renders an amount with its unit as plain text: both props go straight to `writeAmount`, and
 * nothing is kept between renderings.
 */
import type { FunctionalComponent } from 'vue'
import type { ProductUnit } from '@/store/products'
import { writeAmount } from './units'

/** An amount in a product's unit. */
const UnitPrettifier: FunctionalComponent<{ amount: number; unit: ProductUnit | null }> = ({ amount, unit }) =>
  writeAmount(amount, unit)
UnitPrettifier.props = ['amount', 'unit']

export default UnitPrettifier
