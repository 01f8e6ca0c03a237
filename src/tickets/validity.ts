import dayjs from 'dayjs'
import { gymNow } from '@/core/gymTime'
import { currentLanguage, t } from '@/platform/texts'

/** The whole days until a validity ends, below zero once it has ended. A date without a time lasts the whole day. */
export function daysLeft(validity: string, now = gymNow()) {
  const end = dayjs(validity)
  const isDay = end.isSame(end.startOf('day'))
  return end.diff(isDay ? now.startOf('day') : now, 'day')
}

/** When a validity ends, as people of the language say it: "today", "in 12 days", "1 day ago". */
export const whenText = (validity: string, now = gymNow()) =>
  dayjs(validity).isSame(now, 'day')
    ? t('today').toLowerCase()
    : new Intl.RelativeTimeFormat(currentLanguage.value).format(
        daysLeft(validity, now) || Math.sign(dayjs(validity).diff(now)), // no "in 0 days" for what ended last night
        'day',
      )

/** The last of so many days of validity. Today is the first. */
export const lastDayOf = (days: number, now = gymNow()) => now.add(days - 1, 'day').format('YYYY-MM-DD')

export const daysUntil = (lastDay: string, now = gymNow()) => Math.max(1, daysLeft(lastDay, now) + 1)
