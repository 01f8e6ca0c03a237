import { done, numberOf, refuse, takes, type Call, type Routes } from '../calls'
import type { Gym } from '../gyms'
import { file, find, remove } from '../lists'
import type { Product } from '../products'
import { csv } from '../sales'
import { perGym } from '../state'
import { purchasePriceOf } from '../stock'
import { cents, moveStock } from '../till'
import { at, newId, now } from '../time'

const PATH = 'api/v2/owner/stocktaking'

interface Count {
  id: number
  product_id: number
  original_state: number
  final_state: number
}

interface Stocktaking {
  id: number
  status: 'created' | 'finished'
  created_at: string
  finished_at: string | null
  processed_by: string | null
  purchase_price_type: 'avg' | 'last'
  counts: Count[]
}

const hasStock = ({ type }: Product) => type === 'goods' || type === 'ingredient'

/** One from last month, and one that somebody has begun. */
export const stocktakings = perGym((gym): Stocktaking[] => {
  const count = (products: Product[], difference: number) =>
    products.map(({ id, sum }) => ({
      id: newId(),
      product_id: id,
      original_state: sum,
      final_state: id % 4 ? sum : sum + difference,
    }))
  const counted = gym.products.filter(hasStock)
  return [
    {
      id: 2,
      status: 'created',
      created_at: at(-1, '20:40'),
      finished_at: null,
      processed_by: null,
      purchase_price_type: 'avg',
      counts: count(counted.slice(0, 3), 0),
    },
    {
      id: 1,
      status: 'finished',
      created_at: at(-31, '20:15'),
      finished_at: at(-31, '21:50'),
      processed_by: 'Martin Hudák',
      purchase_price_type: 'last',
      counts: count(counted, -2),
    },
  ]
})

const countable = ({ id, name, price, category, sum, dotypos_unit }: Product) => ({
  id,
  name,
  price,
  category,
  sum,
  dotypos_unit,
})

/** What was counted, with what the corrections are worth. */
function results(gym: Gym, { counts, purchase_price_type }: Stocktaking) {
  return counts.flatMap(({ product_id, ...pivot }) => {
    const product = gym.products.find(({ id }) => id === product_id)
    if (!product) return []
    const count_change = cents(pivot.final_state - pivot.original_state)
    const cost = purchasePriceOf(gym, product, purchase_price_type)
    return [
      {
        ...countable(product),
        pivot: {
          ...pivot,
          count_change,
          purchase_price_total_change: cents(count_change * cost),
          selling_price_total_change: cents(count_change * product.price),
          total_stock_value: cents(pivot.final_state * cost),
        },
      },
    ]
  })
}

function findOpen({ gym, params }: Call) {
  const stocktaking = find(stocktakings(gym), params.id!)
  if (stocktaking.finished_at) refuse({ id: ['This stocktaking is finished.'] })
  return stocktaking
}

export default {
  [`GET ${PATH}`]: ({ gym }) => ({ stocktakings: stocktakings(gym) }),
  [`GET ${PATH}/:id`]: ({ gym, params }) => {
    const stocktaking = find(stocktakings(gym), params.id!)
    const products = gym.products.filter(hasStock).map(countable)
    return {
      stocktaking: { ...stocktaking, products: results(gym, stocktaking) },
      categories: [...new Set(products.map(({ category }) => category))],
      products,
    }
  },
  [`POST ${PATH}`]: ({ gym }) => {
    const stocktaking: Stocktaking = {
      id: newId(),
      status: 'created',
      created_at: now(),
      finished_at: null,
      processed_by: null,
      purchase_price_type: 'avg',
      counts: [],
    }
    stocktakings(gym).unshift(stocktaking)
    return { stocktaking }
  },
  [`PUT ${PATH}/:id`]: takes('purchase_price_type', (call) => {
    findOpen(call).purchase_price_type = call.body.purchase_price_type
    return done()
  }),
  [`PUT ${PATH}/:id/upsert-product`]: takes('product_id final_state', (call) => {
    const { gym, body } = call
    const stocktaking = findOpen(call)
    const product = find(gym.products, body.product_id)
    const final_state = numberOf(body.final_state)
    if (Number.isNaN(final_state)) refuse({ final_state: ['This is no number.'] })
    stocktaking.counts = stocktaking.counts.filter(({ product_id }) => product_id !== product.id)
    if (String(body.final_state).trim())
      stocktaking.counts.push({ id: newId(), product_id: product.id, original_state: product.sum, final_state })
    return done()
  }),
  [`POST ${PATH}/:id/finish`]: (call) => {
    const { gym, person } = call
    const stocktaking = findOpen(call)
    for (const count of stocktaking.counts) {
      const product = gym.products.find(({ id }) => id === count.product_id)
      if (!product) continue // deleted since it was counted
      count.original_state = product.sum // sales since then have changed it
      moveStock(gym, person, count.product_id, count.original_state - count.final_state, {
        type: 'stocktaking',
        payment_method: 'internal_evidence',
      })
    }
    Object.assign(stocktaking, { status: 'finished', finished_at: now(), processed_by: person.name })
    return done('The stocktaking is finished')
  },
  [`GET ${PATH}/:id/download`]: ({ gym, params }) => {
    const stocktaking = find(stocktakings(gym), params.id!)
    const rows = results(gym, stocktaking).map(({ name, pivot }) => ({ name, ...pivot }))
    const response = file('stocktaking.csv', csv(rows))
    const name = encodeURIComponent(`Inventúra ${stocktaking.created_at.slice(0, 10)}.csv`)
    response.headers.set('Content-Disposition', `attachment; filename*=utf-8''${name}`)
    return response
  },
  [`DELETE ${PATH}/:id`]: (call) => {
    remove(stocktakings(call.gym), findOpen(call).id)
    return done('Deleted')
  },
} satisfies Routes
