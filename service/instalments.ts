import { refuse } from './calls'
import type { Template, Ticket } from './clients'
import type { Gym } from './gyms'
import { find, remove } from './lists'
import { automaticMonths } from './memberships'
import type { Order } from './products'
import { perGym } from './state'
import { cents } from './till'
import { day, dayOf, monthsLater, newId, random } from './time'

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
  /** None, once the membership is deleted. */
  ticket_id: number | null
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

const intervals = { monthly: 1, quarterly: 3, half_yearly: 6 }

/** How many months a membership lasts. */
export const lengthOf = ({ credit }: Template) => automaticMonths(credit) ?? Math.max(1, Math.round(credit / 30.4))

interface Plan {
  /** The day of the sale. */
  start: Date
  /** What the whole membership costs. */
  price: number
  /** How many months of it are sold. */
  months?: number | null
  /** How many instalments the same membership has already. */
  former?: number
}

/** Shares the price out over the months; the last instalment makes up for the rounding. */
function planOf(ticket: Ticket, template: Template, { start, price, months, former = 0 }: Plan): Instalment[] {
  const { interval_type, recurring_interval_type } = template.membership as InstalmentPlan
  const step = intervals[interval_type]
  const length = lengthOf(template)
  const sold = months || length
  const count = Math.ceil(sold / step)
  const amount = cents((price * step) / length)
  return Array.from({ length: count }, (_, index) => {
    const due = monthsLater(start, index * step)
    if (index && recurring_interval_type === 'month_first_day') due.setDate(1)
    return {
      id: newId(),
      client_id: ticket.client_id,
      ticket_id: ticket.id,
      base_ticket_id: template.id,
      identifier: `${ticket.id}${String(former + index + 1).padStart(2, '0')}`,
      payment_at: dayOf(due),
      amount: index < count - 1 ? amount : cents((price * sold) / length - index * amount),
      tries: 0,
      paid_at: null,
      payable_id: null,
      payable_type: null,
      status: 'created',
    }
  })
}

/** Invents the instalments of a membership until today: most are paid, and of the latest ones a few more are open. */
function formerPlan(gym: Gym, ticket: Ticket): Instalment[] {
  const template = gym.templates.find(({ id }) => id === ticket.base_ticket_id)
  if (!template?.membership) return []
  const start = monthsLater(new Date(`${ticket.expires_at ?? day()}T12:00:00`), -lengthOf(template))
  start.setDate(start.getDate() + 1)
  return planOf(ticket, template, { start, price: template.price }).map((instalment, index) => {
    const { payment_at } = instalment
    if (payment_at >= day()) return instalment
    if (random(ticket.id + index) > (payment_at < day(-35) ? 0.95 : 0.75))
      return { ...instalment, status: 'retry_failed', tries: 3 }
    const payable_type = index % 3 ? 'Kavoro\\Payment' : 'Kavoro\\Order'
    return { ...instalment, status: 'paid', paid_at: `${payment_at} 08:30:00`, payable_type }
  })
}

/**
 * All instalments. At the first call they are made from the memberships that clients have by then, so the demo calls this
 * before it sells anything.
 */
export const instalments = perGym((gym): Instalment[] =>
  gym.clients.flatMap(({ tickets }) => tickets.flatMap((ticket) => formerPlan(gym, ticket))),
)

const ofTicket = (gym: Gym, { id }: Ticket) => instalments(gym).filter(({ ticket_id }) => ticket_id === id)

/** A membership that was just sold, or renewed, is paid from today on. */
export const beginInstalments = (gym: Gym, ticket: Ticket, template: Template, sold: Pick<Plan, 'price' | 'months'>) =>
  instalments(gym).push(
    ...planOf(ticket, template, { start: new Date(), former: ofTicket(gym, ticket).length, ...sold }),
  )

/** Whoever takes over a membership pays the rest of it. */
export function moveInstalments(gym: Gym, ticket: Ticket) {
  for (const instalment of ofTicket(gym, ticket)) if (!instalment.paid_at) instalment.client_id = ticket.client_id
}

/** Nobody pays on for a deleted membership; what was due before is still owed. */
export function endInstalments(gym: Gym, ticket: Ticket) {
  for (const instalment of ofTicket(gym, ticket)) {
    if (!instalment.paid_at && instalment.payment_at >= day()) remove(instalments(gym), instalment.id)
    else instalment.ticket_id = null
  }
}

/** Finds an instalment that a sale is about to pay. It is refused if it was paid already. */
export function openInstalment(gym: Gym, id: number): Instalment {
  const instalment = find(instalments(gym), id)
  if (instalment.paid_at) refuse({ connect_id: ['This instalment is paid already.'] })
  return instalment
}

export const payInstalment = (instalment: Instalment, { id, sold_at }: Order) =>
  Object.assign(instalment, { status: 'paid', paid_at: sold_at, payable_type: 'Kavoro\\Order', payable_id: id })

/** Makes an instalment unpaid again, since the sale that paid it was deleted. */
export function reopenInstalment(gym: Gym, orderId: number) {
  const instalment = instalments(gym).find(({ payable_id }) => payable_id === orderId)
  if (instalment) Object.assign(instalment, { status: 'created', paid_at: null, payable_type: null, payable_id: null })
}
