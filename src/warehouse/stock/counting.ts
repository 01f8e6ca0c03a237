import { t } from '@/platform/texts'
import { rangeText, readNumber } from '@/shell/fields/numbers'
import { exact } from '../units'

/** What a typed count changes about the stock: "+2", "-1". */
export function writeChange(text: string, stock: number | null): string {
  const change = exact((readNumber(text) ?? 0) - (Number(stock) || 0))
  return change < 0 ? String(change) : `+${change}`
}

/** What is wrong with a typed count, if anything. An empty text is fine: the product isn't counted then. */
export function faultOf(text: string): string | undefined {
  const count = text.trim() ? readNumber(text) : 0
  if (count === undefined) return t('this_field_must_be_number')
  return count < 0 ? rangeText(0, Infinity) : undefined
}
