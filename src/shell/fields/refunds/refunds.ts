import { nounAfter, t } from '@/platform/texts'
import type { RefundableType, RefundRule } from '@/store/online-payments'

export type RefundRules = Record<RefundableType, RefundRule[]>

const range = (from: number, to: number, step = 1) =>
  Array.from({ length: (to - from) / step + 1 }, (_, index) => from + index * step)

/** How long before its beginning a booking must be cancelled. */
export const refundDeadlines = () => [
  { value: null, title: t('none') },
  ...range(5, 60, 5).map((minutes) => ({ value: minutes, title: `${minutes}m` })),
  ...range(2, 24).map((hours) => ({ value: hours * 60, title: `${hours}h` })),
  ...range(2, 10).map((days) => ({ value: days * 1440, title: `${days} (${nounAfter(days, 'days')})` })),
]

/** The service leaves out the kinds of booking that have no rules. */
export const refundRulesOf = (loaded?: Partial<RefundRules> | null): RefundRules => ({
  ...{ event: [], reservation: [], ticket: [] },
  ...loaded,
})
