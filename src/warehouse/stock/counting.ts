import { exact } from '../units'

/** What a typed count changes about the stock: "+2", "-1". It goes by the number that the text starts with. */
export function writeChange(text: string, stock: number | null): string {
  const change = exact((Number.parseFloat(text) || 0) - (Number(stock) || 0))
  return change < 0 ? String(change) : `+${change}`
}
