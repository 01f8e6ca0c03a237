import type { Call } from './calls'
import type { Gym } from './gyms'
import type { MembershipSale, Order } from './products'
import { purchasePriceOf, withoutVat } from './stock'
import { cents, soldItems } from './till'

export const sumOf = (numbers: number[]) => cents(numbers.reduce((sum, number) => sum + number, 0))

/** How many memberships were sold. Those that were given back don't count. */
export const countSold = (sales: MembershipSale[]) => sumOf(sales.map(({ quantity }) => quantity))

interface Sold {
  sold_at: string
  evided_by_id: number
  payment_method: string
  no_sale_evidence: number
}

export const isWithin = (time: string, { date_from, date_to }: Call['body']) =>
  time.slice(0, 10) >= date_from && time.slice(0, 10) <= date_to

/** Whether a sale belongs to the figures of a period. Hidden ones are only in the lists that ask for them. */
export const isCounted = ({ sold_at, no_sale_evidence }: Sold, period: Call['body']) =>
  !no_sale_evidence && isWithin(sold_at, period)

/** The sales that a filter selects, the latest first. Hidden sales are left out unless `no_sale_evidence` asks for them. */
export function narrow<Row extends Sold>(rows: Row[], filter: Call['body']): Row[] {
  const { staff_id, payment_methods, no_sale_evidence } = filter
  return rows
    .filter(
      (row) =>
        isWithin(row.sold_at, filter) &&
        (!staff_id || row.evided_by_id === staff_id) &&
        (!payment_methods.length || payment_methods.includes(row.payment_method)) &&
        (no_sale_evidence === 'all' || Boolean(row.no_sale_evidence) === (no_sale_evidence === 'no_sale_evidence')),
    )
    .sort((a, b) => b.sold_at.localeCompare(a.sold_at))
}

/** Every product of the selected sales, with what the gym earned by it. */
export function productSales(gym: Gym, filter: Call['body']) {
  const { categories = [], products = [] } = filter
  return narrow(gym.orders, filter).flatMap(({ items, ...order }) =>
    soldItems({ items }).flatMap(({ id: productId, name, pivot, paid: discounted_price_total }) => {
      const product = gym.products.find(({ id }) => id === productId)
      if (categories.length && !categories.includes(product?.category)) return []
      if (products.length && !products.includes(productId)) return []
      const { id, quantity: count, price, discount_percent: discount, vat_amount, note } = pivot
      const cost = product ? count * purchasePriceOf(gym, product) : 0
      return [
        {
          id,
          product: { name },
          sold_at: order.sold_at,
          evided_by: order.evided_by,
          count,
          price,
          discount,
          payment_method: order.payment_method,
          no_sale_evidence: order.no_sale_evidence,
          note,
          vat_amount,
          discounted_price_total,
          profit: cents(discounted_price_total - cost),
        },
      ]
    }),
  )
}

/** Sales summed by their VAT rates. */
export const byVatRate = (sold: { vat_amount: number; price: number }[]) =>
  [...new Set(sold.map(({ vat_amount }) => vat_amount))]
    .sort((a, b) => a - b)
    .map((vat_amount) => {
      const price = sumOf(sold.filter((one) => one.vat_amount === vat_amount).map((one) => one.price))
      const price_without_vat = withoutVat(price, vat_amount)
      return { vat_amount, price, price_without_vat, vat: cents(price - price_without_vat) }
    })

const cell = (value: unknown) => `"${String(value ?? '').replaceAll('"', '""')}"`

/** A table as a file for spreadsheets; the mark at its start lets them read the accents. */
export const csv = (rows: object[]) =>
  `\uFEFF${[Object.keys(rows[0] ?? {}), ...rows.map(Object.values)].map((row) => row.map(cell).join(';')).join('\r\n')}\r\n`

/** A sale with its client. */
export function orderRecord(gym: Gym, order: Order) {
  const client = gym.clients.find(({ id }) => id === order.connectable_id)
  const connectable = client && { id: client.id, user: { name: client.user.name, email: client.user.email } }
  return { ...order, connectable: connectable ?? null }
}
