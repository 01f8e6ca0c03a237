import dayjs from 'dayjs'
import { shallowReactive } from 'vue'
import { mayHaveArrived } from '@/core/http'
import type { DotypayPayment, Order } from '@/store/orders'

/** How long a terminal waits for the card, and a little more. */
export const PATIENCE = 63_000

export type TerminalKind = 'dotypay' | 'wordline'

/** The payments whose cards are awaited, with the last time that a terminal asked for them. None: that is over. */
const awaited = shallowReactive(new Map<string, symbol | undefined>())

type Payment = Pick<DotypayPayment, 'id' | 'status' | 'created_at'>

/** The service doesn't know how it ended. */
export const isOpenEnded = ({ status }: Pick<Payment, 'status'>) => !['paid', 'failed'].includes(status)

/** Another page, or this one before a reload, has heard how it began. */
const isNew = (payment: Payment) => isOpenEnded(payment) && Math.abs(dayjs().diff(payment.created_at)) < PATIENCE

/** A terminal waits for the card: nobody may start this payment again now. */
export function isAwaited(kind: TerminalKind, payment: Payment) {
  const key = `${kind} ${payment.id}`
  return awaited.has(key) ? Boolean(awaited.get(key)) : isNew(payment)
}

/** A card has paid, or a terminal is just asking for it: the sale stays as it is. */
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

/** Sends a payment to its terminal once more. Without an answer the terminal may be asking for the card. */
export async function askAgain<Sent>(kind: TerminalKind, id: number, send: () => Promise<Sent>) {
  awaitCard(kind, id)
  try {
    return await send()
  } catch (error) {
    if (!mayHaveArrived(error)) stopAwaiting(kind, id)
    throw error
  }
}
