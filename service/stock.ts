import type { Template } from './clients'
import type { Gym } from './gyms'
import { named, newestFirst } from './lists'
import type { Product } from './products'
import { perGym } from './state'
import { cents, moveStock, type Seller } from './till'
import { newId, now } from './time'

interface PurchasePrice {
  id: number
  product_id: number
  receipt_card_id: number
  created_at: string
  purchase_price: number
}

/** Goods that came in, or left with a negative count. */
export interface ReceiptCard {
  id: number
  code: string
  processed_by: string
  supplier_id: number | null
  billing_date: string | null
  invoice_id: string | null
  note: string | null
  lines: { product_id: number; count: number; purchase_price: number }[]
}

/** The newest first. */
export const receiptCards = perGym((): ReceiptCard[] => [])
export const purchasePrices = perGym((): PurchasePrice[] => [])

/**
 * Replaces the lines of a receipt card, moves the stock by the difference, and remembers the purchase prices. One that
 * isn't changed here stays as it is: staff can have corrected it since.
 */
export function writeLines(gym: Gym, person: Seller, card: ReceiptCard, lines: ReceiptCard['lines'], at = now()) {
  const countOf = (from: ReceiptCard['lines'], id: number) =>
    from.filter(({ product_id }) => product_id === id).reduce((sum, { count }) => sum + count, 0)
  for (const id of new Set([...card.lines, ...lines].map(({ product_id }) => product_id)))
    moveStock(gym, person, id, countOf(card.lines, id) - countOf(lines, id), { sold_at: at, receipt_card_id: card.id })
  const own = purchasePrices(gym).filter(({ receipt_card_id }) => receipt_card_id === card.id)
  const others = purchasePrices(gym).filter((price) => !own.includes(price))
  const prices = lines
    .filter(({ count }) => count > 0)
    .map(({ product_id, purchase_price }) => {
      const former = own.find((price) => price.product_id === product_id)
      const written = card.lines.find((line) => line.product_id === product_id)?.purchase_price
      if (former && written === purchase_price) return former
      return { id: newId(), product_id, receipt_card_id: card.id, created_at: at, ...former, purchase_price }
    })
  purchasePrices(gym).splice(0, Infinity, ...[...prices, ...others].sort(newestFirst))
  card.lines = lines
}

/** What was paid for a product each time, the latest first. Staff set a price to 0 so that it doesn't count. */
const paidFor = (gym: Gym, productId: number) =>
  purchasePrices(gym)
    .filter(({ product_id, purchase_price }) => product_id === productId && purchase_price > 0)
    .map(({ purchase_price }) => purchase_price)

const average = (prices: number[]) =>
  prices.length ? cents(prices.reduce((sum, price) => sum + price, 0) / prices.length) : null

/** What a piece costs the gym: as staff have set it, else by what was paid. */
export function purchasePriceOf(gym: Gym, { id, purchase_price }: Product, type: 'avg' | 'last' = 'avg'): number {
  const paid = paidFor(gym, id)
  return purchase_price ?? (type === 'last' ? paid[0] : average(paid)) ?? 0
}

export const withoutVat = (price: number, rate: number | null) => cents(price / (1 + (rate ?? 0) / 100))

/** A product as the screens read it. */
export const productRecord = (gym: Gym, product: Product) => ({
  ...product,
  products: product.mandatory_products.flatMap((id) => gym.products.find((one) => one.id === id) ?? []).map(named),
  price_without_vat: withoutVat(product.price, product.tax),
  purchase_prices_average: average(paidFor(gym, product.id)),
})

/** A membership is sold like a product under an id that is no product's. */
export const membershipProduct = ({ id, name, price, tax }: Template) => ({
  id: -id,
  name,
  name_formatted: name,
  type: 'ticket',
  price: Number(price),
  tax,
  sum: 0,
  identification: null,
  category: 'Memberships',
  mandatory_products: [],
  dotypos_foreign_id: null,
})
