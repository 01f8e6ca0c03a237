import dayjs from 'dayjs'
import { formatMoney } from '@/core/formats'
import type { Message } from '@/store/communication'

/** Older messages are stored in a way that can't be shown. */
const SHOWN_SINCE = '2023-12-15'

export const canShow = ({ created_at }: Message) => dayjs(created_at).isAfter(SHOWN_SINCE)

export const smsPriceOf = ({ total_price_for_sms_cents: cents }: Message) =>
  formatMoney(Math.max(cents ?? 0, 0) / 100, 'EUR')
