import { roundAccordingToGymSettings, roundTo, useFormats } from '@/core/formats'
import type { SaleItem } from '@/store/client-tickets'

type Priced = Pick<SaleItem, 'price' | 'discount' | 'count'>

const numberOf = (value: number | string | null | undefined) => Number(value) || 0

/** A line without a count is one piece. */
export const countOf = ({ count }: Pick<SaleItem, 'count'>) => numberOf(count) || 1

/** What one piece costs less. Discounts are whole percents. */
export const unitDiscount = ({ price, discount }: Omit<Priced, 'count'>) =>
  (numberOf(price) * Math.trunc(numberOf(discount))) / 100

export const lineTotal = (line: Priced) => countOf(line) * (numberOf(line.price) - unitDiscount(line))

/** Lines aren't rounded. Prices have two decimals and discounts two more: what lies behind them is the computer's. */
export const totalOf = (lines: Priced[]) =>
  Math.round(lines.reduce((sum, line) => sum + lineTotal(line), 0) * 10_000) / 10_000

/** What to give back to somebody who pays in cash; nothing as long as it isn't enough. */
export function changeOf(paid: number | string | null | undefined, total: number) {
  if (paid === null || paid === undefined || paid === '') return undefined
  const change = Number(paid) - roundAccordingToGymSettings(total)
  return change >= 0 ? change : undefined
}

/** An amount of cash with as many decimals as the gym's coins have. */
export function writeCash(amount: number) {
  const decimals = useFormats().roundSettingsToFixed
  return roundTo(amount, 10 ** decimals).toFixed(decimals)
}
