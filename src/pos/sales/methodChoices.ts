import { useOptions } from '@/core/options'
import { methodText } from '@/core/saleTexts'

/** How a sale may have been paid: as the gym takes money, and as it was recorded. */
export function methodChoices(recorded: string) {
  const { paymentMethods } = useOptions()
  const isKnown = paymentMethods.some(({ value }) => value === recorded)
  return isKnown ? paymentMethods : [{ value: recorded, title: methodText(recorded) }, ...paymentMethods]
}
