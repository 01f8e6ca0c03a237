import { refuse, type Service } from './calls'
import type { Gym } from './gyms'
import { newestFirst } from './lists'
import type { MembershipSale, Order, TerminalPayment } from './products'
import { perGym } from './state'
import { membershipSales } from './till'
import { at, day, newId, now } from './time'

interface Terminal {
  id: number
  poi_id: string
  default_terminal: boolean
}

interface Connection {
  id: number
  cloud_identifier: string
  api_key: string
  payment_methods: string[]
}

interface WordlinePayment {
  id: number
  amount: number
  status: 'created' | 'paid' | 'failed'
  created_at: string
  paid_at: string | null
  print_data: object | null
}

/** The first gym has Dotypay terminals; every other one has a Wordline terminal. */
const hasWordline = ({ id }: Gym) => id !== 1

export const dotypay = perGym((gym): { connection: Connection | null; terminals: Terminal[] } =>
  hasWordline(gym)
    ? { connection: null, terminals: [] }
    : {
        connection: {
          id: 1,
          cloud_identifier: 'iron-vole-kosice',
          api_key: 'dp_demo_7f3a91c2',
          payment_methods: ['card_payment', 'voucher_benefit'],
        },
        terminals: [
          { id: 1, poi_id: 'Reception N86-4471', default_terminal: true },
          { id: 2, poi_id: 'Bar N86-4472', default_terminal: false },
        ],
      },
)

const SUCCESS = 0
const CANCELLED = 206
const NO_PIN = 210

/** How a payment at a terminal goes. */
interface Outcome {
  /** After how long the terminal answers; null is never. */
  seconds: number | null
  /** The code that the terminal answers with. */
  code: number
  /** Set if the terminal reports a failure, but has taken the money. */
  isPaid?: boolean
}
const success: Outcome = { seconds: 4, code: SUCCESS }

/** Lets tests and demos choose what goes wrong at the first try, by the cents of the amount. */
const troubles: Record<number, Partial<Outcome>> = {
  99: { code: 204 }, // the customer cancels
  98: { code: 208 }, // the terminal has no connection
  97: { seconds: null }, // the terminal never answers
  96: { seconds: 70 }, // the desk has given up waiting when the answer comes
  95: { code: NO_PIN, isPaid: true }, // the terminal reports a failure, but has taken the money
}
const firstTry = (amount: number): Outcome => ({ ...success, ...troubles[Math.round(amount * 100) % 100] })

/** The newest first. */
export const dotypayPayments = (gym: Gym) =>
  [...gym.orders, ...membershipSales(gym)].flatMap(({ dotypay_payment }) => dotypay_payment ?? []).sort(newestFirst)

export const wordlinePayments = perGym((): WordlinePayment[] => [])

const receipt = (recipient: 'merchant' | 'cardholder', lines: string[]) => ({
  recipient: { name: recipient },
  value: ['      IRON VOLE', '', ...lines, ''].join('\n'),
})

function receiptsOf({ id, amount, paid_at }: WordlinePayment) {
  const lines = ['SALE', `AMOUNT      ${amount.toFixed(2)} EUR`, 'VISA     **** 4471', String(paid_at), `No. ${id}`]
  return { receipts: [receipt('merchant', [...lines, '', 'SIGNATURE: ______']), receipt('cardholder', lines)] }
}

/** The Wordline terminal's sums of each day; what it prints is sometimes a text. */
export const dailyClosings = perGym((gym) =>
  Array.from({ length: hasWordline(gym) ? 40 : 0 }, (_, index) => {
    const sales = 8 + (index % 9)
    const lines = ['DAILY CLOSING', day(-index - 1), `${sales} SALES   ${(sales * 21.9).toFixed(2)} EUR`]
    const print_data = { receipts: [receipt('merchant', lines)] }
    return {
      id: gym.id * 1000 + index,
      created_at: at(-index - 1, '21:55'),
      print_data: index % 4 ? print_data : JSON.stringify(print_data),
    }
  }),
)

/** The payments for which a terminal waits for the card. */
const waiting = new Map<object, NodeJS.Timeout | undefined>()
export const isWaiting = (payment: object) => waiting.has(payment)

const waitForCard = (payment: object, { seconds }: Outcome, finish: () => void) =>
  waiting.set(payment, seconds === null ? undefined : setTimeout(finish, seconds * 1000).unref())

function stopWaiting(payment: object) {
  clearTimeout(waiting.get(payment))
  waiting.delete(payment)
}

/** The terminal says how a payment ended. */
export function finishDotypay(
  service: Service,
  gym: Gym,
  payment: TerminalPayment,
  result_code = SUCCESS,
  isPaid = result_code === SUCCESS,
) {
  stopWaiting(payment)
  Object.assign(payment, {
    result_code: isPaid ? SUCCESS : result_code,
    status: result_code === SUCCESS ? 'paid' : 'failed',
    paid_at: isPaid ? now() : null,
  })
  service.pushToGym(gym.id, 'DotypayPaymentStatusNotification', {
    payment_type: 'payment_finished',
    amount: payment.amount,
    payment_id: payment.id,
    result_code,
  })
}

/** Sends a payment to its terminal. The desk hears when the terminal asks for the card, and how it ended. */
export function startDotypay(service: Service, gym: Gym, payment: TerminalPayment) {
  const outcome = payment.result_code === undefined ? firstTry(payment.amount) : success
  service.pushToGym(gym.id, 'DotypayPaymentStatusNotification', {
    payment_type: 'payment_initialized',
    amount: payment.amount,
    payment_id: payment.id,
  })
  waitForCard(payment, outcome, () => finishDotypay(service, gym, payment, outcome.code, outcome.isPaid))
}

export const cancelDotypay = (service: Service, gym: Gym, payment: TerminalPayment) =>
  finishDotypay(service, gym, payment, CANCELLED)

/** Starts a payment on a Wordline terminal. */
export function startWordline(service: Service, gym: Gym, payment: WordlinePayment) {
  const push = (show: boolean) =>
    service.pushToGym(gym.id, 'WordlineTerminalStatusNotification', {
      show,
      amount: payment.amount,
      wordline_payment_id: payment.id,
      status: payment.status,
    })
  const outcome = payment.status === 'created' ? firstTry(payment.amount) : success
  payment.status = 'created'
  push(true)
  waitForCard(payment, outcome, () => {
    stopWaiting(payment)
    const isPaid = outcome.code === SUCCESS
    Object.assign(payment, isPaid ? { status: 'paid', paid_at: now() } : { status: 'failed' })
    if (isPaid) payment.print_data = receiptsOf(payment)
    push(false)
  })
}

/** Whether a gym's terminals take the payments of a method. */
const isForTerminal = {
  wordline: (gym: Gym, method: string) => hasWordline(gym) && method === 'card_payment',
  dotypay: (gym: Gym, method: string) => dotypay(gym).connection?.payment_methods.includes(method),
}

/** Refuses a negative total if a terminal would have to pay it, since none gives money back. Call it before the sale. */
export function checkMethod(gym: Gym, method: string, total: number) {
  if (total < 0 && (isForTerminal.wordline(gym, method) || isForTerminal.dotypay(gym, method)))
    refuse({ payment_method: ['An account with a negative total cannot be closed with a card payment.'] })
}

/**
 * Lets a card terminal take the money of a sale that was just recorded, when the sale is one for a terminal:
 * `chargeCard(service, gym, order, body.dotypay_terminal_id)`.
 */
export function chargeCard(service: Service, gym: Gym, sale: Order | MembershipSale, terminalId?: number | null) {
  const amount = 'items' in sale ? sale.total_price_discounted : sale.discounted_price
  if (amount <= 0) return
  const payment = { id: newId(), amount, status: 'created' as const, created_at: now(), paid_at: null }

  if (isForTerminal.wordline(gym, sale.payment_method)) {
    const wordline: WordlinePayment = { ...payment, print_data: null }
    wordlinePayments(gym).unshift(wordline)
    sale.wordline_payment = wordline
    startWordline(service, gym, wordline)
  }
  if (terminalId && isForTerminal.dotypay(gym, sale.payment_method)) {
    sale.dotypay_payment = { ...payment, service_id: `KV${payment.id}`, terminal_id: terminalId }
    startDotypay(service, gym, sale.dotypay_payment)
  }
}

/** Lets the terminal at the desk take the money, when a card pays. */
export const chargeDefaultTerminal = (service: Service, gym: Gym, sale: Order | MembershipSale) =>
  chargeCard(service, gym, sale, dotypay(gym).terminals.find(({ default_terminal }) => default_terminal)?.id)
