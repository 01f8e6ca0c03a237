import type { Gym } from './demo/gyms'
import type { Person } from './demo/people'
import type { CashMovement, Order, SaleItem } from './demo/products'
import { newId, now } from './demo/time'

const cents = (amount: number) => Math.round(amount * 100) / 100
export const lineTotal = ({ price, count, discount }: SaleItem) =>
  cents(count * Number(price) * (1 - Number(discount || 0) / 100))

/** Puts cash into a register, or takes it out. */
export function moveCash(
  gym: Gym,
  person: Person,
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

function moveStock(gym: Gym, items: { id: number; count: number }[], sign: 1 | -1) {
  for (const { id, count } of items) {
    const product = gym.products.find((one) => one.id === id)
    if (product?.type === 'goods') product.sum += sign * count
  }
}

export interface Sale {
  lines: SaleItem[]
  paymentMethod: string
  clientId?: number | null
  registerId?: number | null
  soldAt?: string | null
  isHidden?: boolean
}

/** Closes a sale: the stock falls, and cash goes into the register. */
export function sell(gym: Gym, person: Person, sale: Sale): Order {
  const { lines, paymentMethod, clientId = null, registerId = null, soldAt, isHidden } = sale
  const order: Order = {
    id: newId(),
    sold_at: soldAt ?? now(),
    created_at: now(),
    connectable_id: clientId,
    evided_by: { name: person.name },
    payment_method: paymentMethod,
    items: lines.map(({ id, name, count, price, discount }) => ({
      id,
      name,
      pivot: {
        quantity: count,
        price: Number(price),
        discount_percent: Number(discount || 0),
        vat_amount: gym.products.find((one) => one.id === id)?.tax ?? 20,
      },
    })),
    total_price_discounted: cents(lines.reduce((sum, line) => sum + lineTotal(line), 0)),
    no_sale_evidence: isHidden ? 1 : 0,
    cash_register_id: registerId,
    dotypos_foreign_id: null,
    dotypay_payment: null,
    wordline_payment: null,
    online_payment_documents: [],
  }
  gym.orders.unshift(order)
  moveStock(gym, lines, -1)
  if (paymentMethod === 'cash')
    moveCash(gym, person, registerId, order.total_price_discounted, { movable_type: 'Kavoro\\Order', movable: order })
  return order
}

/** Takes a sale back: its cash leaves the register, and its goods return when that is asked for. */
export function reverse(gym: Gym, person: Person, order: Order, returnsStock: boolean) {
  gym.orders.splice(gym.orders.indexOf(order), 1)
  if (returnsStock)
    moveStock(
      gym,
      order.items.map(({ id, pivot }) => ({ id, count: pivot.quantity })),
      1,
    )
  if (order.payment_method === 'cash') moveCash(gym, person, order.cash_register_id, -order.total_price_discounted)
}
