import { done, numberOf, refuse, takes, type Call, type Routes } from '../calls'
import { suppliers } from '../demo/suppliers'
import type { Gym } from '../gyms'
import { find, page, remove } from '../lists'
import { productRecord, receiptCards, writeLines, type ReceiptCard } from '../stock'
import { newId, now } from '../time'

const PATH = 'api/v2/owner/warehouse/receipt-cards'
const CARD = 'code processed_by supplier_id billing_date products invoice_id note'

function cardRecord(gym: Gym, { lines, ...card }: ReceiptCard) {
  return {
    ...card,
    supplier: suppliers(gym).find(({ id }) => id === card.supplier_id) ?? null,
    products: lines.flatMap(({ product_id, count, purchase_price }) => {
      const product = gym.products.find(({ id }) => id === product_id)
      return product ? [{ ...productRecord(gym, product), pivot: { count, purchase_price } }] : []
    }),
  }
}

const holds = (card: ReceiptCard, text: string | null) =>
  !text ||
  [card.code, card.invoice_id, card.processed_by].some((one) => one?.toLowerCase().includes(text.toLowerCase()))

/** Makes a card of what is written, or changes one. */
function write({ gym, person, body }: Call, former?: ReceiptCard) {
  const { products, ...fields } = body
  if (!body.processed_by) refuse({ processed_by: ['Tell who took the goods in.'] })
  if (!products.length) refuse({ products: ['Add a product.'] })
  const gone = products.find(({ id }: Call['body']) => !gym.products.some((product) => product.id === id))
  if (gone) refuse({ products: [`${gone.name} no longer exists.`] })
  const lines: ReceiptCard['lines'] = products.map(({ id, pivot }: Call['body']) => ({
    product_id: id,
    count: numberOf(pivot.count),
    purchase_price: numberOf(pivot.purchase_price),
  }))
  if (lines.some(({ count, purchase_price }) => !count || Number.isNaN(purchase_price)))
    refuse({ products: ['Every product needs a count and a price.'] })

  const card: ReceiptCard = former ?? { id: newId(), lines: [], ...fields }
  const code = body.code || `P${now().slice(0, 4)}${String(receiptCards(gym).length + 1).padStart(4, '0')}`
  Object.assign(card, fields, { code })
  if (!former) receiptCards(gym).unshift(card)
  writeLines(gym, person, card, lines)
  return done(former ? 'Saved' : 'Created')
}

export default {
  [`POST ${PATH}/index`]: takes('search products', ({ gym, query, body }) => {
    const cards = receiptCards(gym).filter(
      (card) =>
        holds(card, body.search) &&
        (!body.products.length || card.lines.some(({ product_id }) => body.products.includes(product_id))),
    )
    const { data, total } = page(cards, query.get('page'), query.get('per_page'))
    return {
      receipt_cards: data.map((card) => cardRecord(gym, card)),
      suppliers: suppliers(gym),
      tax_payer: Boolean(gym.settings.tax_payer),
      total_items: total,
    }
  }),
  [`GET ${PATH}/:id`]: ({ gym, params }) => ({
    receipt_card: cardRecord(gym, find(receiptCards(gym), params.id!)),
  }),
  [`POST ${PATH}`]: takes(CARD, (call) => write(call)),
  [`PUT ${PATH}/:id`]: takes(CARD, (call) => write(call, find(receiptCards(call.gym), call.params.id!))),
  [`DELETE ${PATH}/:id`]: ({ gym, person, params }) => {
    writeLines(gym, person, find(receiptCards(gym), params.id!), [])
    remove(receiptCards(gym), params.id!)
    return done('Deleted')
  },
} satisfies Routes
