import { useOptions } from '@/core/options'
import { isSame } from '@/core/utilities'
import { daysOf, type RangeName } from './dateRanges'

/** Whether the account may choose these days: some may only look at today and yesterday, also by a link. */
export function useOfferedDays() {
  const options = useOptions()
  return (from: unknown, to: unknown) =>
    options.datePrettyfierSalesItems.some(
      ({ value }) => value === null || isSame(daysOf(value as RangeName), [from, to]),
    )
}
