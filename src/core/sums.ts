import {
  formatMoney,
  roundAccordingToGymSettings,
  roundTo,
  roundTwoDecimals,
  roundUp,
  useFormats,
  withCurrency,
} from './formats'

/** A line of a bill; what staff have typed stays text. */
export interface Line {
  price: number | string
  count?: number | string | null
  /** In whole percents. */
  discount?: number | string | null
}

const numberOf = (value: number | string | null | undefined) => Number(value) || 0
const percentOf = ({ discount }: Pick<Line, 'discount'>) => Math.trunc(numberOf(discount))

/** A line without a count is one piece. */
export const countOf = ({ count }: Pick<Line, 'count'>) => numberOf(count) || 1

/** The discount on one piece. */
export const unitDiscount = (line: Omit<Line, 'count'>) => (numberOf(line.price) * percentOf(line)) / 100

const exactTotal = (line: Line) => (countOf(line) * numberOf(line.price) * (100 - percentOf(line))) / 100

/** Only the total is rounded, not each line: two halves of a cent are one cent. */
export const totalOf = (lines: Line[]) => roundTwoDecimals(lines.reduce((sum, line) => sum + exactTotal(line), 0))

/**
 * The amount of each line, so that they add up to the total exactly: each is the difference between the rounded sums
 * with and without it.
 */
export function amountsOf(lines: Line[]) {
  const sign = totalOf(lines) < 0 ? -1 : 1 // a return has the same amounts as its sale
  let sum = 0
  return lines.map((line) => {
    const before = roundUp(sum, 100)
    sum += sign * exactTotal(line)
    return roundTwoDecimals(sign * (roundUp(sum, 100) - before))
  })
}

/** What is taken for a total: cash is rounded to the gym's coins. */
export const payable = (total: number, method: string | null) =>
  method === 'cash' ? roundAccordingToGymSettings(total) : total

/** What to give back to somebody who pays in cash; nothing as long as it isn't enough. */
export function changeOf(paid: number | string | null | undefined, total: number) {
  if (paid === null || paid === undefined || paid === '') return undefined
  const change = Number(paid) - roundAccordingToGymSettings(total)
  return change >= 0 ? change : undefined
}

/** A total in cash: "12.5 €", with as many decimals as the gym's coins have. */
export function writeCash(amount: number) {
  const { roundSettingsToFixed: decimals, currency } = useFormats()
  return withCurrency(roundTo(amount, 10 ** decimals).toFixed(decimals), currency)
}

/** The change is the exact difference, since people pay with smaller coins, too: "3 €", but "1.50 €". */
export const writeChange = (change: number) =>
  roundTwoDecimals(change) === roundTo(change, 10 ** useFormats().roundSettingsToFixed)
    ? writeCash(change)
    : formatMoney(change)
