import type { TicketMembership } from '@/store/ticket-memberships'
import type { TicketTemplate } from '@/store/tickets'

type Validity = Pick<TicketTemplate, 'type' | 'credit'>

/** Only long periods are paid in instalments: above 92 days, or an automatic validity longer than a month. */
export function takesInstalments({ type, credit }: Validity) {
  const days = Number(credit)
  return type === 'period' && (days > 92 || days < -1)
}

type Interval = TicketMembership['interval_type']
const intervals: Interval[] = ['monthly', 'quarterly', 'half_yearly']

/**
 * The intervals at which a membership can be paid: those that fit into it more than once. A negative credit is the code
 * of an automatic validity: -2 is a quarter, -3 half a year, -4 a year.
 */
export function intervalsOf({ type, credit }: Validity): Interval[] {
  if (type !== 'period') return []
  const length = Number(credit)
  const count = length < 0 ? Math.trunc(-length) - 1 : [93, 182, 365].filter((days) => length > days).length
  return intervals.slice(0, count)
}
