import { readNumber } from '@/shell/fields/numbers'
import { exact } from '../units'

/** What a typed count changes about the stock: "+2", "-1". */
export function writeChange(text: string, stock: number | null): string {
  const change = exact((readNumber(text) ?? 0) - (Number(stock) || 0))
  return change < 0 ? String(change) : `+${change}`
}
