import { perGym } from '../state'
import { at, newId, pick, random } from '../time'

/** What members pay for online. */
const goods = [
  ['ticket_charge', 'Kavoro\\ClientTicket', 'Monthly membership', 39],
  ['event', 'Kavoro\\EventAttendee', 'Evening yoga', 8],
  ['reservation', 'Kavoro\\Reservation', 'Squash court 1, 60 minutes', 12],
  ['ticket_charge', 'Kavoro\\ClientTicket', 'Ten-entry pass', 45],
  ['membership_payment', 'Kavoro\\MembershipPayment', 'Annual membership, instalment 3 of 12', 29.08],
] as const

/** An invoice or a credit note. */
export interface Document {
  id: number
  number: string
  /** What is printed on it. */
  lines: string[]
  created_at: string
}

interface Charge {
  id: string
  amount: number
  amount_refunded: number
  currency: string
  status: 'succeeded' | 'failed'
  created: number
  refunds: { data: { amount: number }[] }
  metadata: { name: string; email: string | null; type: string; description: string }
  balance_transaction: { fee: number; net: number; currency: string } | null
  invoice: (Document & { credit_notes: Document[] }) | null
}

export const createDocument = (kind: string, amount: number, customer: string, created_at: string): Document => {
  const id = newId()
  const number = `${created_at.slice(0, 4)}${id}`
  const lines = [`${kind} ${number}`, '', customer, `Total: ${amount.toFixed(2)} EUR`, created_at]
  return { id, number, lines, created_at }
}

/** The newest first. */
export const charges = perGym(({ id: gymId, clients }): Charge[] =>
  Array.from({ length: clients.length && (gymId === 1 ? 47 : 6) }, (_, index) => {
    const { name, email } = pick(clients, index + 70).user
    const [type, , description, price] = goods[index % goods.length]!
    const time = at(-index - 1, `${7 + (index % 13)}`.padStart(2, '0') + ':14')
    const hasFailed = index % 11 === 4
    const amount = Math.round(price * 100)
    const refund = { 2: amount, 6: Math.round(amount / 4) }[index % 16] ?? 0
    const fee = Math.round(amount * 0.015) + 25
    return {
      id: `ch_demo${gymId}${String(900 - index)}`,
      amount,
      currency: 'eur',
      amount_refunded: hasFailed ? 0 : refund,
      status: hasFailed ? 'failed' : 'succeeded',
      created: new Date(time).getTime() / 1000,
      refunds: { data: refund && !hasFailed ? [{ amount: refund }] : [] },
      metadata: { name, email, type, description },
      balance_transaction: hasFailed ? null : { fee, net: amount - fee, currency: 'eur' },
      invoice:
        hasFailed || index % 3 === 0 ? null : { ...createDocument('Invoice', price, name, time), credit_notes: [] },
    }
  }),
)

/** Comgate takes only payments for memberships. */
const memberships = goods.filter(([type]) => type !== 'event' && type !== 'reservation')

interface ComgatePayment {
  id: number
  comgate_payment_id: number | null
  customer_name: string
  customer_email: string | null
  created_at: string
  recurring: number
  comgate_status: 'PAID' | 'CANCELLED' | 'PENDING'
  status_text: string
  amount: number
  amount_refunded: number
  chargeable_type: string
  product_name: string
  comgate_payment_url: string | null
  documents: Document[]
}

/** The newest first. Every sixth is the start of a recurring payment, and the one listed before it is its next charge. */
export const comgatePayments = perGym(({ id: gymId, clients }): ComgatePayment[] =>
  Array.from({ length: clients.length && (gymId === 1 ? 64 : 3) }, (_, index) => {
    const id = gymId * 1000 + 500 - index
    const isRecurring = index % 6 >= 4
    const { name, email } = pick(clients, (isRecurring ? index - (index % 6) : index) + 20).user
    const [, chargeable_type, product_name, amount] = memberships[isRecurring ? 0 : index % memberships.length]!
    const comgate_status = random(index + 5) > 0.12 || isRecurring ? 'PAID' : index % 2 ? 'CANCELLED' : 'PENDING'
    const isRefunded = comgate_status === 'PAID' && index % 13 === 7
    const created_at = at(-Math.floor(index / 2) - 1, index % 2 ? '09:41' : '17:26')
    const isPaid = comgate_status === 'PAID'
    return {
      id,
      customer_name: name,
      customer_email: email,
      created_at,
      chargeable_type,
      product_name,
      amount,
      comgate_payment_id: index % 6 === 4 ? id - 1 : null,
      recurring: index % 6 === 5 ? 1 : 0,
      comgate_status,
      status_text: isRefunded ? 'partially_refunded' : comgate_status.toLowerCase(),
      amount_refunded: isRefunded ? amount / 2 : 0,
      comgate_payment_url: isPaid ? null : `https://payments.example/pay/${id}`,
      documents: isPaid && index % 4 ? [createDocument('Invoice', amount, name, created_at)] : [],
    }
  }),
)
