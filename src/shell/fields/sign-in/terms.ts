import { nounAfter, t } from '@/platform/texts'

/** Hours before something begins: none, up to a day by the hour, then up to ten days. */
export const deadlines = () => [
  { title: t('none'), value: null },
  ...Array.from({ length: 24 }, (_, index) => ({ title: `${index + 1}h`, value: String(index + 1) })),
  ...Array.from({ length: 9 }, (_, index) => index + 2).map((days) => ({
    title: `${days} (${nounAfter(days, 'days')})`,
    value: String(days * 24),
  })),
]

/**
 * How many people can be brought along: one place stays for whoever brings them. A stored number may be higher, from
 * when there were more places.
 */
export const mostPeople = (capacity: number | string, stored: number | string = 0) =>
  Math.max(Number(capacity) - 1, Number(stored), 0)
