import type { Routes } from '../calls'
import { isWithin } from '../sales'
import { stockMovements } from '../till'

export default {
  'GET api/v2/owner/warehouse/products/:id/supplies/:from/:to': ({ gym, params }) => ({
    supplies: stockMovements(gym).filter(
      ({ product_id, sold_at }) =>
        product_id === Number(params.id) && isWithin(sold_at, { date_from: params.from, date_to: params.to }),
    ),
  }),
} satisfies Routes
