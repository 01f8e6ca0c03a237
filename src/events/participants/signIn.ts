import dayjs from 'dayjs'
import { gymNow } from '@/core/gymTime'
import type { EventClient } from '@/store/events'

export type HeldTicket = EventClient['tickets'][number]

/** What a place costs, and on which day it is. */
export interface Place {
  price: number | string | null
  /** "YYYY-MM-DD" */
  day: string | null
}

/**
 * Whether a membership can pay for a place: it has enough credit or an entry left, or is still valid on that day. If it
 * is valid for a time, `credit` is the number of days left.
 */
export function canPay({ type, credit }: Pick<HeldTicket, 'type' | 'credit'>, { price, day }: Place) {
  const left = Number(credit)
  if (type === 'credit') return left >= (Number(price) || 0)
  if (type === 'enters') return left >= 1
  const daysAway = dayjs(day ?? undefined)
    .startOf('day')
    .diff(gymNow().startOf('day'), 'day')
  return left > Math.abs(daysAway)
}

/** The first membership that the event accepts and that can pay. */
export const fittingTicket = (tickets: HeldTicket[], allowed: number[], place: Place) =>
  tickets.find((ticket) => allowed.includes(Number(ticket.base_ticket_id)) && canPay(ticket, place))
