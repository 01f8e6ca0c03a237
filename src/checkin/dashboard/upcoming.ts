import dayjs from 'dayjs'
import { gymNow } from '@/core/gymTime'
import { nounAfter, t } from '@/platform/texts'
import type { ExpiringTicket, UpcomingEvent } from '@/store/dashboard'
import { entriesOf, withUnit } from '@/tickets/credit'

/** How full a class is, in percent. One that has no places at all is full as soon as somebody is in. */
export const capacityPercent = ({ capacity, capacityUsed }: Pick<UpcomingEvent, 'capacity' | 'capacityUsed'>) =>
  capacity > 0 ? Math.min(100, (100 / capacity) * capacityUsed) : capacityUsed > 0 ? 100 : 0

/** The classes of each day, in the order in which they come. */
export function byDay(events: UpcomingEvent[]) {
  const days = new Map<string, UpcomingEvent[]>()
  for (const event of events) {
    // A course begins on the first of its days, which may be long ago.
    const day = dayjs(event.type === 'course' ? event.start : event.date_from).format('YYYY-MM-DD')
    days.set(day, [...(days.get(day) ?? []), event])
  }
  return [...days]
}

/** What is left of a membership that soon ends: the parts of a text such as "Remaining **3** / 10 entries". */
export function whatIsLeft(ticket: ExpiringTicket) {
  const { type, credit, full_credit, expires_at } = ticket
  if (type === 'period') {
    const days = dayjs(expires_at).endOf('day').diff(gymNow().startOf('day'), 'day')
    return { title: t('remaining'), left: days, unit: nounAfter(days, 'days') }
  }
  const title = t(Number(credit) < 0 ? 'owing' : 'remaining')
  if (type === 'credit') return { title, left: credit, unit: `/ ${withUnit(type, full_credit)}` }
  return { title, left: entriesOf(ticket, credit), unit: `/ ${withUnit(type, entriesOf(ticket, full_credit))}` }
}
