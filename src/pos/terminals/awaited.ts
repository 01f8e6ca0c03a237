import dayjs from 'dayjs'
import { shallowReactive } from 'vue'
import { mayHaveArrived } from '@/core/http'
import type { DotypayPayment, Order } from '@/store/orders'

/** How long a terminal waits for the card, and a little more, in milliseconds. */
export const PATIENCE = 63_000

export type TerminalKind = 'dotypay' | 'wordline'

/**
 * The payments that this page has seen starting. Each start has a symbol of its own, so that the time limit of an
 * earlier one doesn't end a later one. `undefined`: no terminal waits for the card any more.
 */
const awaited = shallowReactive(new Map<string, symbol | undefined>())

type Payment = Pick<DotypayPayment, 'id' | 'status' | 'created_at'>

/** The service doesn't know how the payment ended, or whether it has. */
export const isOpenEnded = ({ status }: Pick<Payment, 'status'>) => !['paid', 'failed'].includes(status)

/**
 * For payments that this page hasn't seen starting, such as before it was reloaded: a terminal may still wait for the
 * card of a new one.
 */
const isNew = (payment: Payment) => isOpenEnded(payment) && Math.abs(dayjs().diff(payment.created_at)) < PATIENCE

/** A terminal waits for the card: nobody may start this payment again now. */
export function isAwaited(kind: TerminalKind, payment: Payment) {
  const key = `${kind} ${payment.id}`
  return awaited.has(key) ? Boolean(awaited.get(key)) : isNew(payment)
}

/** A card has paid the sale, or a terminal is waiting for the card. */
export const isPaidByCard = ({ dotypay_payment, wordline_payment }: Pick<Order, `${TerminalKind}_payment`>) =>
  isTaken('dotypay', dotypay_payment) || isTaken('wordline', wordline_payment)

const isTaken = (kind: TerminalKind, payment: Payment | null) =>
  Boolean(payment && (payment.status === 'paid' || isAwaited(kind, payment)))

export function awaitCard(kind: TerminalKind, id: number) {
  const start = Symbol()
  awaited.set(`${kind} ${id}`, start)
  setTimeout(() => awaited.get(`${kind} ${id}`) === start && stopAwaiting(kind, id), PATIENCE)
}

export const stopAwaiting = (kind: TerminalKind, id: number) => void awaited.set(`${kind} ${id}`, undefined)

/**
 * Sends a payment to its terminal once more. When no answer comes, the terminal may be waiting for the card all the
 * same.
 */
export async function askAgain<Sent>(kind: TerminalKind, id: number, send: () => Promise<Sent>) {
  awaitCard(kind, id)
  try {
    return await send()
  } catch (error) {
    if (!mayHaveArrived(error)) stopAwaiting(kind, id)
    throw error
  }
}
