import { useOptions } from './options'
import { methodText } from './saleTexts'

/** The payment methods that the gym offers, and those of a record: the gym may have turned them off since. */
export function methodChoices(recorded: string[], offered = useOptions().paymentMethods) {
  const others = recorded.filter((method) => !offered.some(({ value }) => value === method))
  return [...others.map((value) => ({ value, title: methodText(value) })), ...offered]
}
