import dayjs from 'dayjs'
import { defineStore } from 'pinia'
import { shallowReactive } from 'vue'
import { Refusal } from '@/core/failures'
import { follow } from '@/core/follow'
import { ageOf } from '@/core/gymTime'
import { bus, type SocketNotification } from '@/platform/bus'
import { mayHaveArrived, preventsChange, serviceTime, statusOf } from '@/platform/http'
import { t } from '@/platform/texts'
import { useDotypay } from '@/store/dotypay'
import { useOrders, type DotypayPayment, type Order } from '@/store/orders'
import { useTickets } from '@/store/tickets'

/** How long a terminal waits for the card, and a little more, in milliseconds. */
export const PATIENCE = 63_000

/** How long the desk still wants to know how a payment has ended after nobody could tell, in milliseconds. */
export const OUTAGE = 600_000

/** The push that a terminal asks for a card is overdue after so many milliseconds. */
export const OVERDUE = 5_000

export type TerminalKind = 'dotypay' | 'wordline'

/** How a payment has ended, in the terminal's own words. */
export type Result = number | string

export interface Failure {
  text: string
  canRepeat: boolean
}

/** What the kinds of terminals do in their own ways. */
export interface Terminal {
  kind: TerminalKind
  /** Asks the service how a payment has ended. Undefined: the terminal still waits for the card. */
  resultOf: (id: number) => Promise<Result | undefined>
  isSuccess: (result: Result | undefined) => boolean
  failureOf: (result: Result) => Failure
  /** The push about the end of a payment; without a result the one about its start. */
  pushOf: (id: number, amount: number, result?: Result) => SocketNotification
}

/**
 * The payments that this page has seen starting. Each start has a symbol of its own, so that the time limit of an
 * earlier one doesn't end a later one. `undefined`: no terminal waits for the card any more.
 */
const useAwaited = defineStore('awaitedPayments', () => ({
  starts: shallowReactive(new Map<string, symbol | undefined>()),
}))

type Payment = Pick<DotypayPayment, 'id' | 'status' | 'created_at'>

/** The service doesn't know how the payment ended, or whether it has. */
export const isOpenEnded = ({ status }: Pick<Payment, 'status'>) => !['paid', 'failed'].includes(status)

/** For payments that this page hasn't seen starting, such as before it was reloaded. */
const isNew = (payment: Payment) => isOpenEnded(payment) && Math.abs(ageOf(payment)) < PATIENCE

/** A terminal waits for the card: nobody may start this payment again now. */
export function isAwaited(kind: TerminalKind, payment: Payment) {
  const { starts } = useAwaited()
  const key = `${kind} ${payment.id}`
  return starts.has(key) ? Boolean(starts.get(key)) : isNew(payment)
}

/** A card has paid the sale, or a terminal is waiting for the card. */
export const isPaidByCard = ({ dotypay_payment, wordline_payment }: Pick<Order, `${TerminalKind}_payment`>) =>
  isTaken('dotypay', dotypay_payment) || isTaken('wordline', wordline_payment)

const isTaken = (kind: TerminalKind, payment: Payment | null) =>
  Boolean(payment && (payment.status === 'paid' || isAwaited(kind, payment)))

export function awaitCard(kind: TerminalKind, id: number) {
  const { starts } = useAwaited()
  const start = Symbol()
  starts.set(`${kind} ${id}`, start)
  setTimeout(() => starts.get(`${kind} ${id}`) === start && stopAwaiting(kind, id), PATIENCE)
}

export const stopAwaiting = (kind: TerminalKind, id: number) => void useAwaited().starts.set(`${kind} ${id}`, undefined)

export const isPaid = async ({ resultOf, isSuccess }: Terminal, id: number) => isSuccess(await resultOf(id))

/** The id of the payment that a push is about, if it is about one. */
export const paymentOf = ({ payment_id, wordline_payment_id }: SocketNotification) => payment_id ?? wordline_payment_id

/** A payment that was started before may still have its former result when it is looked up. */
export const wasAwaited = (kind: TerminalKind, id: number) => useAwaited().starts.has(`${kind} ${id}`)

/** Whether a Wordline terminal has asked for a card since this page was loaded: the service doesn't tell if there is one. */
export const knowsWordline = () => [...useAwaited().starts.keys()].some((key) => key.startsWith('wordline'))

/**
 * The sale that a payment belongs to. The service names the payments of a sale, but not the sale of a payment, and not
 * the Dotypay payment of a membership.
 */
async function saleOf(kind: TerminalKind, id: number) {
  const [from, to] = [-31, 1].map((days) => dayjs(serviceTime()).add(days, 'day').format('YYYY-MM-DD'))
  const period = [from!, to!, null, undefined, 'all'] as const
  const { orders } = (await useOrders().getOrders([...period, kind === 'dotypay', 100, 1])).data
  const order = orders.find((one) => one[`${kind}_payment`]?.id === id)
  if (order || kind === 'dotypay') return order
  const { sales } = (await useTickets().getTicketsSales([...period, 100, 1])).data
  return sales.find(({ wordline_payment }) => wordline_payment?.id === id)
}

/**
 * A card must not pay what was paid in cash or by transfer after its payment had failed. Nobody knows that where staff
 * may not see these sales.
 */
async function checkUnpaid(kind: TerminalKind, id: number) {
  const sale = await saleOf(kind, id).catch((error: unknown) => {
    if (statusOf(error) !== 403) throw preventsChange(error)
  })
  const methods = kind === 'dotypay' ? useDotypay().dotypayConnect?.payment_methods : ['card_payment']
  if (!sale || !methods || methods.includes(sale.payment_method)) return
  bus.emit('initItems')
  throw new Refusal(t('paid_meanwhile'))
}

/**
 * Sends a payment to its terminal once more. When no answer comes, the terminal may be waiting for the card all the
 * same.
 */
export async function askAgain<Sent>(
  { kind, pushOf, resultOf, isSuccess }: Terminal,
  id: number,
  amount: number,
  send: () => Promise<Sent>,
) {
  await checkUnpaid(kind, id)
  awaitCard(kind, id)
  const request = send()
  let isLost = false
  const sent = request.catch((error) => {
    isLost = mayHaveArrived(error)
    if (!isLost) throw error
  })
  follow(
    {
      isMeant: (push) => paymentOf(push) === id,
      async ask() {
        const result = await resultOf(id).catch((error) => {
          if (isLost) throw error
          return undefined
        })
        if (isSuccess(result)) return [pushOf(id, amount), pushOf(id, amount, result)]
        // That may still be how the former try has failed, so it doesn't show whether the terminal was asked again.
        return isLost && result !== undefined ? undefined : pushOf(id, amount)
      },
      overdue: OVERDUE,
      limit: PATIENCE,
    },
    sent,
  )
  try {
    return await request
  } catch (error) {
    if (!mayHaveArrived(error)) stopAwaiting(kind, id)
    throw error
  }
}
