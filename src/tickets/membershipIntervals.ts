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

/** How often a membership can be paid: more than once while it lasts. Codes below -1 are a quarter, half a year, a year. */
export function intervalsOf({ type, credit }: Validity): Interval[] {
  if (type !== 'period') return []
  const length = Number(credit)
  const count = length < 0 ? Math.trunc(-length) - 1 : [93, 182, 365].filter((days) => length > days).length
  return intervals.slice(0, count)
}
