import { returnCredit } from './booking'
import { charges, createDocument } from './demo/online-payments'
import type { Gym } from './gyms'
import { perGym } from './state'
import { cents } from './till'
import { now } from './time'

/** How much is given back if a booking is cancelled at least so many minutes before it begins; null is at any time. */
export interface RefundRule {
  type: 'event' | 'reservation' | 'ticket'
  refund_percentage: number | string
  deadline_minutes: number | null
}

/** The rules for payments online, and those for payments by a membership. */
export const refundRules = perGym((): Record<string, RefundRule[]> => ({
  stripe: [
    { type: 'event', refund_percentage: 100, deadline_minutes: 1440 },
    { type: 'event', refund_percentage: 50, deadline_minutes: 120 },
    { type: 'reservation', refund_percentage: 100, deadline_minutes: 240 },
    { type: 'ticket', refund_percentage: 100, deadline_minutes: null },
  ],
  ticket: [{ type: 'event', refund_percentage: 100, deadline_minutes: null }],
}))

/** How much of a payment is given back now, from 0 to 1. The earliest deadline that isn't over counts. */
function shareOf(gym: Gym, set: 'stripe' | 'ticket', type: RefundRule['type'], start: string) {
  const minutes = (Date.parse(start) - Date.now()) / 60_000
  const deadlineOf = ({ deadline_minutes }: RefundRule) => deadline_minutes ?? -Infinity
  const [rule] = refundRules(gym)
    [set]!.filter((one) => one.type === type && deadlineOf(one) <= minutes)
    .sort((a, b) => (deadlineOf(a) < deadlineOf(b) ? 1 : -1))
  return Number(rule?.refund_percentage ?? 100) / 100
}

/** Gives back a part of what was paid online. The amount is in euro, not in cents as in the payment's record. */
export function refundCharge(charge: ReturnType<typeof charges>[number], amount: number) {
  charge.amount_refunded += Math.round(amount * 100)
  charge.refunds.data.push({ amount: Math.round(amount * 100) })
  charge.invoice?.credit_notes.push(createDocument('Credit note', amount, charge.metadata.name, now()))
}

interface Booking {
  type: 'event' | 'reservation'
  /** When it begins; null: the gym itself cancels, and gives back everything. */
  start: string | null
  ticket_id: number | null
  /** What the membership paid. */
  taken: number
  stripe_payment_id: string | null
  price: number
}

/** Gives back what a cancelled booking has cost, as the gym's rules tell, and says how much a membership got. */
export function giveBack(gym: Gym, { type, start, ticket_id, taken, stripe_payment_id, price }: Booking) {
  const part = (set: 'stripe' | 'ticket', amount: number) =>
    cents(amount * (start ? shareOf(gym, set, type, start) : 1))
  const charge = charges(gym).find(({ id }) => id === stripe_payment_id)
  const refund = charge && Math.min(part('stripe', price), (charge.amount - charge.amount_refunded) / 100)
  if (refund) refundCharge(charge, refund)
  const returned = part('ticket', taken)
  returnCredit(gym, ticket_id, returned)
  return returned
}
