import dayjs from 'dayjs'
import { dropAlert, showAlert } from '@/core/alerts'
import type { SocketNotification } from '@/core/bus'
import { follow } from '@/core/follow'
import { t } from '@/core/texts'
import { useDotypay } from '@/store/dotypay'
import type { Order } from '@/store/orders'
import { useReceipts, type PrintedType } from '@/store/receipts'
import type { Sale } from '@/store/sales'
import { OUTAGE, OVERDUE, paymentOf, wasAwaited, type Terminal } from './awaited'
import { dotypay } from './dotypay'
import { amountText } from './payments'
import { takes } from './useTerminal'
import { wordline } from './wordline'

/** How long after a sale a terminal may begin to ask for the card, in milliseconds. */
const LIMIT = 30_000

interface Charge {
  /** Null when a membership's credit pays. */
  method: string | null
  amount: number
  /** Null: no terminal asks for the card. Undefined: the service chooses the terminal. */
  terminalId?: number | null
}

type SaleRecord = readonly [type: PrintedType, id: number]
type Payment = { id: number; amount: number }

/** The payments that may belong to a sale. The record of a membership doesn't name the one of a Dotypay terminal. */
async function paymentsOf([type, id]: SaleRecord, { method, amount }: Charge): Promise<[Terminal, Payment][]> {
  const { data } = (await useReceipts().getOrderSaleReceipt([id, type])).data
  const { dotypay_payment, wordline_payment, created_at } = data as Partial<Order> & Sale
  if (dotypay_payment) return [[dotypay, dotypay_payment]]
  if (wordline_payment) return [[wordline, wordline_payment]]
  if (type === 'order' || !takes(method)) return []
  const { latest_payments } = (await useDotypay().getLatestPayments()).data
  return latest_payments
    .filter((payment) => Number(payment.amount) === amount && dayjs(payment.created_at).diff(created_at, 'second') > -5)
    .map((payment) => [dotypay, payment])
}

/**
 * Follows a sale that is being saved until its card terminal asks for the card. From then on the payment's own dialog
 * follows it. `saleOf` tells by which record the sale can be found, once the service has answered.
 *
 * Only the gym's Dotypay terminals are known here. A gym may also have a Wordline terminal, or one that the service
 * knows nothing of: then the record is only looked at after a gap in the pushes.
 */
export function followCard<Answer>(
  request: Promise<Answer>,
  charge: Charge,
  saleOf: (answer: Answer) => SaleRecord | undefined | Promise<SaleRecord | undefined>,
): Promise<Answer> {
  const { method, amount, terminalId = useDotypay().terminals.find((one) => one.default_terminal)?.id } = charge
  const isExpected = takes(method) && Boolean(terminalId)
  if (!(amount > 0) || !(isExpected || method === 'card_payment')) return request

  const about = `card ${Math.random()}`
  /** The payments that may be the sale's, once its record was looked at. */
  let found: unknown[] = []
  let hasFailed = false

  function isMeant(push: SocketNotification) {
    const id = paymentOf(push)
    const isOwn = Boolean(id) && (Number(push.amount) === amount || found.includes(id))
    if (isOwn) dropAlert(about)
    return isOwn
  }

  async function ask() {
    hasFailed = true
    const sale = await saleOf(await request)
    const payments = sale ? await paymentsOf(sale, charge) : []
    found = payments.map(([, { id }]) => id)
    const news: SocketNotification[] = []
    for (const [{ kind, resultOf, pushOf }, { id, amount }] of payments) {
      if (wasAwaited(kind, id)) continue // a former try
      const result = await resultOf(id)
      news.push(pushOf(id, amount), ...(result === undefined ? [] : [pushOf(id, amount, result)]))
    }
    hasFailed = false
    if (!news.length) return undefined
    dropAlert(about)
    return news
  }

  function giveUp() {
    if (!isExpected && !hasFailed) return
    const title = `${t('card_payment')} (${amountText(amount)})`
    showAlert({ kind: 'warning', title, text: t('it_may_have_gone_through_check_first'), about })
    follow({ isMeant, ask, limit: OUTAGE })
  }

  follow({ isMeant, ask, overdue: isExpected ? OVERDUE : undefined, limit: LIMIT, giveUp }, request)
  return request
}
