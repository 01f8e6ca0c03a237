import dayjs from 'dayjs'
import { dropAlert, showAlert } from '@/core/alerts'
import { follow } from '@/core/follow'
import type { SocketNotification } from '@/platform/bus'
import { mayHaveArrived } from '@/platform/http'
import { t } from '@/platform/texts'
import { useRoot } from '@/store'
import { useDotypay } from '@/store/dotypay'
import type { Order } from '@/store/orders'
import { useReceipts, type PrintedType } from '@/store/receipts'
import type { Sale } from '@/store/sales'
import { OUTAGE, OVERDUE, knowsWordline, paymentOf, wasAwaited, type Terminal } from './awaited'
import { dotypay } from './dotypay'
import { amountText } from './payments'
import { takes } from './useTerminal'
import { wordline } from './wordline'

/** How long after a sale a terminal may begin to ask for the card, in milliseconds. */
const LIMIT = 30_000

/** Gives each sale a name of its own, for its warning. */
let count = 0

interface Charge {
  /** Null when a membership's credit pays. */
  method: string | null
  amount: number
  /** Null: no terminal asks for the card. Undefined: the service chooses the terminal. */
  terminalId?: number | null
}

type SaleRecord = readonly [type: PrintedType, id: number]
type Payment = { id: number; amount: number }

/** The latest payments of an amount on the Dotypay terminals, since a moment in the service's own time. */
async function latestPayments(amount: number, since: string): Promise<[Terminal, Payment][]> {
  const { latest_payments } = (await useDotypay().getLatestPayments()).data
  return latest_payments
    .filter((payment) => Number(payment.amount) === amount && dayjs(payment.created_at).diff(since, 'second') > -5)
    .map((payment) => [dotypay, payment])
}

/** The payments that may belong to a sale. The record of a membership doesn't name the one of a Dotypay terminal. */
async function paymentsOf([type, id]: SaleRecord): Promise<[Terminal, Payment][]> {
  const { data } = (await useReceipts().getOrderSaleReceipt([id, type])).data
  const { dotypay_payment, wordline_payment, payment_method, discounted_price, created_at } = data as Partial<Order> &
    Sale
  if (dotypay_payment) return [[dotypay, dotypay_payment]]
  if (wordline_payment) return [[wordline, wordline_payment]]
  return type === 'client_ticket' && takes(payment_method) ? latestPayments(Number(discounted_price), created_at) : []
}

/**
 * For a sale whose answer was lost: the newest payment on the Dotypay terminals, if it has the amount and its terminal
 * waits for the card right now. One that has ended may belong to an earlier sale.
 */
async function waitingPayment(amount: number): Promise<[Terminal, Payment][]> {
  const [newest] = (await useDotypay().getLatestPayments()).data.latest_payments
  const isWaiting = newest && Number(newest.amount) === amount && (await dotypay.resultOf(newest.id)) === undefined
  return isWaiting ? [[dotypay, newest]] : []
}

/**
 * Follows a sale that is being saved until its card terminal asks for the card. From then on the payment's own dialog
 * follows it. `saleOf` tells by which record the sale can be found, once the service has answered.
 *
 * Until a Wordline terminal has asked for a card, nobody knows here whether the gym has one, or one that the service knows
 * nothing of. Then the record is only looked at after a gap in the pushes, and doubts aren't told.
 */
export function followCard<Answer>(
  request: Promise<Answer>,
  charge: Charge,
  saleOf: (answer: Answer) => SaleRecord | undefined | Promise<SaleRecord | undefined>,
): Promise<Answer> {
  const { method, amount, terminalId = useDotypay().terminals.find((one) => one.default_terminal)?.id } = charge
  const isExpected = (takes(method) && Boolean(terminalId)) || (method === 'card_payment' && knowsWordline())
  if (!(amount > 0) || !(isExpected || method === 'card_payment')) return request

  const about = `card ${++count}`
  /** The payments that may be the sale's, once its record was looked up. */
  let found: unknown[] = []
  /** The service was asked, and hasn't told of the sale's payments. */
  let isInDoubt = false
  /** No answer has come, but the sale may have been made. People were told so. */
  let isLost = false
  const sent = request.catch((error) => {
    isLost = takes(method) && mayHaveArrived(error)
    if (!isLost) throw error
  })

  function isMeant(push: SocketNotification) {
    const id = paymentOf(push)
    if (found.length) return found.includes(id)
    // Only while all pushes come, this is most probably the sale's own payment.
    const hasEnded = push.payment_type === 'payment_finished' || push.show === false
    return Boolean(id) && !hasEnded && Number(push.amount) === amount && useRoot().hearsPushes
  }

  async function ask() {
    isInDoubt = true
    const sale = isLost ? undefined : await saleOf(await request)
    if (!sale && !isLost) return undefined
    const payments = sale ? await paymentsOf(sale) : await waitingPayment(amount)
    found = payments.map(([, { id }]) => id)
    const news: SocketNotification[] = []
    for (const [{ kind, resultOf, pushOf }, { id, amount }] of payments) {
      if (wasAwaited(kind, id)) continue // a former try
      const result = await resultOf(id)
      news.push(pushOf(id, amount), ...(result === undefined ? [] : [pushOf(id, amount, result)]))
    }
    isInDoubt = false
    return news.length || !isExpected ? news : undefined
  }

  function giveUp() {
    if (isLost || !isInDoubt) return
    const title = `${t('card_payment')} (${amountText(amount)})`
    if (isExpected) showAlert({ kind: 'warning', title, text: t('it_may_have_gone_through_check_first'), about })
    follow({ isMeant: (push) => found.includes(paymentOf(push)), ask, limit: OUTAGE, onKnown: () => dropAlert(about) })
  }

  follow({ isMeant, ask, overdue: isExpected ? OVERDUE : undefined, limit: LIMIT, giveUp }, sent)
  return request
}
