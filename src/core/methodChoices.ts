import { useOptions } from './options'
import { methodText } from './saleTexts'

/** Payment methods as the gym takes money, and as it was recorded: it may have chosen others since. */
export function methodChoices(recorded: string[], offered = useOptions().paymentMethods) {
  const others = recorded.filter((method) => !offered.some(({ value }) => value === method))
  return [...others.map((value) => ({ value, title: methodText(value) })), ...offered]
}
