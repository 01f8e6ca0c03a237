import { refuse } from './calls'
import type { Template, Ticket } from './clients'
import type { Gym } from './gyms'
import { find } from './lists'
import { automaticMonths } from './memberships'
import { perGym } from './state'
import { cents } from './till'
import { day, dayOf, monthsLater, newId, now, random } from './time'

/** How memberships from a template are paid in instalments. */
export interface InstalmentPlan {
  id: number
  recurring_interval_type: 'month_first_day' | 'month_same_day'
  payment_type: 'mixed' | 'online_payment' | 'manual'
  allow: string[] | null
  interval_type: 'monthly' | 'quarterly' | 'half_yearly'
}

export interface Instalment {
  id: number
  client_id: number
  ticket_id: number
  base_ticket_id: number
  identifier: string
  payment_at: string
  paid_at: string | null
  amount: number
  status: 'created' | 'paid' | 'retry_failed' | 'failed'
  tries: number
  payable_type: string | null
  payable_id: number | null
}

const plans = perGym(() => new Map<number, Instalment[]>())
const intervals = { monthly: 1, quarterly: 3, half_yearly: 6 }

/** How many months a membership lasts. */
export const lengthOf = ({ credit }: Template) => automaticMonths(credit) ?? Math.max(1, Math.round(credit / 30.4))

function planOf(ticket: Ticket, template: Template): Instalment[] {
  const { interval_type, recurring_interval_type } = template.membership as InstalmentPlan
  const step = intervals[interval_type]
  const months = lengthOf(template)
  const count = Math.ceil(months / step)
  const start = monthsLater(new Date(`${ticket.expires_at ?? day()}T12:00:00`), -months)
  start.setDate(start.getDate() + 1)
  return Array.from({ length: count }, (_, index) => {
    const due = monthsLater(start, index * step)
    if (index && recurring_interval_type === 'month_first_day') due.setDate(1)
    const payment_at = dayOf(due)
    const isPast = payment_at < day()
    /** Of the latest ones more are still open. */
    const isFailed = isPast && random(ticket.id + index) > (payment_at < day(-35) ? 0.95 : 0.75)
    const isPaid = isPast && !isFailed
    return {
      id: newId(),
      client_id: ticket.client_id,
      ticket_id: ticket.id,
      base_ticket_id: template.id,
      identifier: `${ticket.id}${String(index + 1).padStart(2, '0')}`,
      payment_at,
      amount: cents(template.price / count),
      tries: isFailed ? 3 : 0,
      paid_at: isPaid ? `${payment_at} 08:30:00` : null,
      payable_id: null,
      payable_type: isPaid ? (index % 3 ? 'Kavoro\\Payment' : 'Kavoro\\Order') : null,
      status: isPaid ? 'paid' : isFailed ? 'retry_failed' : 'created',
    }
  })
}

/** All instalments. A membership whose template is paid so gets its plan here when it is new. */
export function instalments(gym: Gym): Instalment[] {
  const known = plans(gym)
  for (const ticket of gym.clients.flatMap(({ tickets }) => tickets)) {
    const template = gym.templates.find(({ id }) => id === ticket.base_ticket_id)
    if (template?.membership && !known.has(ticket.id)) known.set(ticket.id, planOf(ticket, template))
  }
  return [...known.values()].flat()
}

/** An instalment that a sale is about to pay: nobody pays one twice. */
export function openInstalment(gym: Gym, id: number): Instalment {
  const instalment = find(instalments(gym), id)
  if (instalment.paid_at) refuse({ connect_id: ['This instalment is paid already.'] })
  return instalment
}

export const payInstalment = (instalment: Instalment, orderId: number) =>
  Object.assign(instalment, { status: 'paid', paid_at: now(), payable_type: 'Kavoro\\Order', payable_id: orderId })

/** The sale that paid an instalment is gone. */
export function reopenInstalment(gym: Gym, orderId: number) {
  const instalment = instalments(gym).find(({ payable_id }) => payable_id === orderId)
  if (instalment) Object.assign(instalment, { status: 'created', paid_at: null, payable_type: null, payable_id: null })
}
