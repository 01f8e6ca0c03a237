import dayjs from 'dayjs'
import { nounAfter, t } from '@/core/texts'
import type { ExpiringTicket, UpcomingEvent } from '@/store/dashboard'
import { withUnit } from '@/tickets/credit'

/** How full a class is, in percent. One that has no places at all is full as soon as somebody is in. */
export const capacityPercent = ({ capacity, capacityUsed }: Pick<UpcomingEvent, 'capacity' | 'capacityUsed'>) =>
  capacity > 0 ? Math.min(100, (100 / capacity) * capacityUsed) : capacityUsed > 0 ? 100 : 0

/** The classes of each day, in the order in which they come. */
export function byDay(events: UpcomingEvent[]) {
  const days = new Map<string, UpcomingEvent[]>()
  for (const event of events) {
    const day = dayjs(event.date_from).format('YYYY-MM-DD')
    days.set(day, [...(days.get(day) ?? []), event])
  }
  return [...days]
}

/** `Math.round` alone makes -2 of -2.5, but 3 of 2.5. */
const round = (value: number) => Math.sign(value) * Math.round(Math.abs(value))

/** What is left of a membership that soon ends, as "Remaining **3** / 10 entries" in its parts. */
export function whatIsLeft({ type, credit, full_credit, cost, expires_at }: ExpiringTicket) {
  if (type === 'period') {
    const days = dayjs(expires_at).endOf('day').diff(dayjs().startOf('day'), 'day')
    return { title: t('remaining'), left: days, unit: nounAfter(days, 'days') }
  }
  const title = t(Number(credit) < 0 ? 'owing' : 'remaining')
  if (type === 'credit') return { title, left: credit, unit: `/ ${withUnit(type, full_credit)}` }
  const entries = (money: number | string) => round(Number(money) / Number(cost))
  return { title, left: entries(credit), unit: `/ ${withUnit(type, entries(full_credit))}` }
}
