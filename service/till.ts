import { numberOf, Refusal, refuse } from './calls'
import type { Client, Template } from './clients'
import type { Gym } from './gyms'
import type { Person } from './people'
import type { CashMovement, MembershipSale, Order, OrderItem, SaleItem, StockMovement } from './products'
import { perGym } from './state'
import { newId, now } from './time'

export type Seller = Pick<Person, 'id' | 'name'>

/** Rounds to the cent. Halves go up, also 1.005, which the computer holds as slightly less. */
const roundUp = (amount: number) => Math.round(Number((amount * 100).toPrecision(14))) / 100
/** Rounds to the cent. Below zero, halves go down, so that a return gives back exactly what was paid. */
export const cents = (amount: number) => Math.sign(amount) * roundUp(Math.abs(amount)) + 0 // no "-0"

type Figures = Pick<OrderItem['pivot'], 'quantity' | 'price' | 'discount_percent'>
const worth = ({ quantity, price, discount_percent }: Figures) => (quantity * price * (100 - discount_percent)) / 100
/** The lines are rounded together and not one by one. */
const sum = (lines: Figures[]) => cents(lines.reduce((all, line) => all + worth(line), 0))
export const discounted = (price: number, quantity: number, discount_percent: number) =>
  sum([{ price, quantity, discount_percent }])

/** What staff have typed, as numbers. A line without a count is one piece. */
const figuresOf = ({ count, price, discount }: SaleItem): Figures => ({
  quantity: numberOf(count) || 1,
  price: numberOf(price),
  discount_percent: Math.trunc(numberOf(discount)),
})
export const totalOf = (lines: SaleItem[]) => sum(lines.map(figuresOf))

/** Rounds amounts to the cent so that together they are still the rounded sum. */
export function share(exact: number[]) {
  const sign = exact.reduce((all, amount) => all + amount, 0) < 0 ? -1 : 1
  let soFar = 0
  return exact.map((amount) => {
    const before = roundUp(soFar)
    soFar += sign * amount
    return cents(sign * (roundUp(soFar) - before))
  })
}

/** The lines of a sale with what was paid for each: together they are its total, in all lists. */
export function soldItems({ items }: Pick<Order, 'items'>) {
  const paid = share(items.map(({ pivot }) => worth(pivot)))
  return items.map((item, index) => ({ ...item, paid: paid[index]! }))
}

/** By the gym's rounding of cash: how many cents the smallest coin has. */
const smallestCoins: Record<string, number> = { 1: 10, 2: 1, 5: 5 }
/** What is paid of a total. */
export function payable({ settings }: Gym, total: number, paymentMethod: string) {
  const coin = smallestCoins[String(settings.cash_register_round_decimals)] ?? 100
  return paymentMethod === 'cash' ? cents(cents(total / coin) * coin) : total
}

/** The id of the line that tells by how much cash was rounded. It is no product. */
export const ROUNDING = 0

/** Adds up the lines of a sale. The rounding of cash gets a line of its own, without VAT. */
function bill(gym: Gym, items: OrderItem[], paymentMethod: string): Pick<Order, 'items' | 'total_price_discounted'> {
  const sold = items.filter(({ id }) => id !== ROUNDING)
  const total = sum(sold.map(({ pivot }) => pivot))
  const total_price_discounted = payable(gym, total, paymentMethod)
  const price = cents(total_price_discounted - total)
  const pivot = { id: newId(), quantity: 1, price, discount_percent: 0, vat_amount: 0, note: null }
  return { items: price ? [...sold, { id: ROUNDING, name: 'Cash rounding', pivot }] : sold, total_price_discounted }
}

/** The drawers of cash beside the default one, which has no id. */
export const cashRegisters = perGym(({ id }): { id: number; name: string; is_closed?: boolean }[] => [
  { id: id * 100 + 1, name: 'Bar' },
  { id: id * 100 + 2, name: 'Summer terrace (closed)', is_closed: true },
])

/** The newest first, as all lists here. */
export const membershipSales = perGym((): MembershipSale[] => [])
export const stockMovements = perGym((): StockMovement[] => [])

/** Puts cash into a register, or takes it out. */
export function moveCash(
  gym: Gym,
  person: Seller,
  registerId: number | null,
  amount: number,
  cause: Partial<CashMovement> = {},
) {
  const last = gym.cashMovements.find(({ cash_register_id }) => cash_register_id === registerId)
  const original_state = last?.final_state ?? 0
  const movement: CashMovement = {
    id: newId(),
    cash_register_id: registerId,
    created_at: now(),
    amount: cents(amount),
    original_state,
    final_state: cents(original_state + amount),
    evided_by: { name: person.name },
    evided_by_id: person.id,
    note: null,
    movable_type: null,
    movable: null,
    ...cause,
  }
  gym.cashMovements.unshift(movement)
  return movement
}

/** Takes pieces out of the stock, or puts them in if the count is negative. */
export function moveStock(
  gym: Gym,
  person: Seller,
  productId: number,
  count: number,
  cause: Partial<StockMovement> = {},
) {
  const product = gym.products.find(({ id }) => id === productId)
  if (!count || (product?.type !== 'goods' && product?.type !== 'ingredient')) return
  stockMovements(gym).unshift({
    id: newId(),
    product_id: productId,
    original_state: product.sum,
    count,
    price: null,
    discount: 0,
    sold_at: now(),
    evided_by: { name: person.name },
    receipt_card_id: null,
    type: 'sale',
    payment_method: null,
    ...cause,
  })
  product.sum = Math.round((product.sum - count) * 1000) / 1000
}

/** Moves the stock of a product that is sold, or comes back with a negative count, and of what it is made from. */
function moveSold(gym: Gym, person: Seller, productId: number, count: number, cause: Partial<StockMovement>) {
  const { ingredients = [] } = gym.products.find(({ id }) => id === productId) ?? {}
  const { sold_at = now() } = cause
  for (const { ingredient_product_id, unit_amount } of ingredients)
    moveSold(gym, person, ingredient_product_id, count * numberOf(unit_amount), { type: 'stock_deduct', sold_at })
  moveStock(gym, person, productId, count, cause)
}

interface Payment {
  paymentMethod: string
  registerId?: number | null
  soldAt?: string | null
  /** Kept out of the sales records. */
  isHidden?: boolean
  /** Issues the receipt at the point of sale, too. */
  isPrinted?: boolean
  /** When it is recorded, for the demo's past. */
  recordedAt?: string
}

/** What every record of a sale holds. Cash can't go into a register that is closed. */
function recordOf(gym: Gym, person: Seller, payment: Payment) {
  const { paymentMethod, registerId = null, soldAt, isHidden, isPrinted, recordedAt = now() } = payment
  if (paymentMethod === 'cash' && cashRegisters(gym).some(({ id, is_closed }) => is_closed && id === registerId))
    throw new Refusal(422, { error_code: 3001, errors: { cash_register: ['The cash register is closed.'] } })
  const id = newId()
  return {
    id,
    sold_at: soldAt ?? recordedAt,
    created_at: recordedAt,
    evided_by: { name: person.name },
    evided_by_id: person.id,
    payment_method: paymentMethod,
    no_sale_evidence: isHidden ? 1 : 0,
    cash_register_id: registerId,
    dotypos_foreign_id: isPrinted ? `8${id}` : null,
    wordline_payment: null,
  }
}

/** A membership, whoever holds it. */
export const ticketOf = (gym: Gym, id: number | null) =>
  id === null ? undefined : gym.clients.flatMap(({ tickets }) => tickets).find((ticket) => ticket.id === id)

/** The VAT rate of a product, or of a membership that is sold like one: its id is then the template's below zero. */
const taxOf = ({ products, templates }: Gym, id: number) =>
  (id < 0 ? templates.find((template) => template.id === -id) : products.find((product) => product.id === id))?.tax ?? 0

interface Sale extends Payment {
  lines: SaleItem[]
  clientId?: number | null
  /** The client's membership whose credit pays. */
  ticketId?: number | null
}

/** Takes the goods of a sale out of the stock. Those of a hidden sale stay there: its records would not explain it. */
function takeGoods(gym: Gym, person: Seller, { items, sold_at, payment_method, no_sale_evidence }: Order) {
  if (no_sale_evidence) return
  for (const { id, pivot } of items)
    moveSold(gym, person, id, pivot.quantity, {
      price: pivot.price,
      discount: pivot.discount_percent,
      sold_at,
      payment_method,
    })
}

function returnGoods(gym: Gym, person: Seller, { items, payment_method, no_sale_evidence }: Order) {
  if (no_sale_evidence) return
  for (const { id, pivot } of items) moveSold(gym, person, id, -pivot.quantity, { price: pivot.price, payment_method })
}

/** Hides a sale from the sales records, or shows it there again. */
export function hide(gym: Gym, person: Seller, order: Order, isHidden: boolean) {
  returnGoods(gym, person, order)
  order.no_sale_evidence = isHidden ? 1 : 0
  takeGoods(gym, person, order)
}

/** Closes a sale: the stock falls, and cash goes into the register or credit leaves the membership. */
export function sell(gym: Gym, person: Seller, sale: Sale): Order {
  const { lines, clientId = null, ticketId = null } = sale
  const record = recordOf(gym, person, ticketId ? { ...sale, paymentMethod: 'credit_transaction' } : sale)
  const items = lines.map((line) => ({
    id: line.id,
    name: line.name,
    pivot: {
      id: newId(),
      ...figuresOf(line),
      vat_amount: taxOf(gym, line.id),
      note: null,
    },
  }))
  const order: Order = {
    ...record,
    connectable_id: clientId,
    ...bill(gym, items, record.payment_method),
    ticket_id: ticketId,
    dotypay_payment: null,
    online_payment_documents: [],
  }
  settle(gym, person, order, order.total_price_discounted, record.created_at)
  gym.orders.unshift(order)
  takeGoods(gym, person, order)
  return order
}

/**
 * Takes the money of a sale, or gives it back when the amount is negative. Call it before anything else is changed: it
 * refuses the credit of a membership that was deleted.
 */
function settle(gym: Gym, person: Seller, order: Order, amount: number, created_at = now()) {
  if (!amount) return
  const ticket = ticketOf(gym, order.ticket_id)
  if (ticket) ticket.credit = cents(ticket.credit - amount)
  else if (order.payment_method === 'credit_transaction')
    refuse({ ticket_id: ['The membership that pays for this sale no longer exists.'] })
  else if (order.payment_method === 'cash')
    moveCash(gym, person, order.cash_register_id, amount, {
      created_at,
      movable_type: 'Kavoro\\Order',
      movable: order,
    })
}

/** Lets a sale be paid in another way: cash leaves the register, or goes into it. */
export function changePayment(gym: Gym, person: Seller, order: Order, paymentMethod: string) {
  settle(gym, person, order, -order.total_price_discounted)
  Object.assign(order, { payment_method: paymentMethod, ticket_id: null }, bill(gym, order.items, paymentMethod))
  settle(gym, person, order, order.total_price_discounted)
}

/** Takes a sale back: its money goes back, and its goods return when that is asked for. */
export function reverse(gym: Gym, person: Seller, order: Order, returnsStock: boolean) {
  settle(gym, person, order, -order.total_price_discounted)
  gym.orders.splice(gym.orders.indexOf(order), 1)
  if (returnsStock) returnGoods(gym, person, order)
}

interface MembershipCharge extends Payment {
  /** The template, or what a custom membership has of one. */
  template: Pick<Template, 'name' | 'price'> & Partial<Template>
  client?: Client | null
  /** In percent. */
  discount?: number
  quantity?: number
}

/** Records the sale of a membership; cash goes into the register. The client gets the membership by `charge`. */
export function sellMembership(gym: Gym, person: Seller, charge: MembershipCharge): MembershipSale {
  const { template, client, discount = 0, quantity = 1 } = charge
  const price = Number(template.price)
  const sale: MembershipSale = {
    ...recordOf(gym, person, charge),
    name: template.name,
    quantity,
    client_id: client?.id ?? null,
    client_name: client?.user.name ?? null,
    base_ticket_id: template.id ?? null,
    price,
    discount,
    discounted_price: payable(gym, discounted(price, quantity, discount), charge.paymentMethod),
    vat_amount: template.tax ?? 0,
    note: null,
  }
  membershipSales(gym).unshift(sale)
  if (sale.payment_method === 'cash')
    moveCash(gym, person, sale.cash_register_id, sale.discounted_price, {
      created_at: sale.created_at,
      movable_type: 'Kavoro\\Sale',
      movable: sale,
    })
  return sale
}

/** Takes a faulty record of a sale back, and its cash out of the register. */
export function reverseMembership(gym: Gym, person: Seller, sale: MembershipSale) {
  const sales = membershipSales(gym)
  sales.splice(sales.indexOf(sale), 1)
  if (sale.payment_method === 'cash')
    moveCash(gym, person, sale.cash_register_id, -sale.discounted_price, {
      movable_type: 'Kavoro\\Sale',
      movable: sale,
    })
}
