import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import { http, path, withPoint, type Answer, type Messages } from '@/platform/http'
import type { Product } from './products'

/** By the average of what was paid, or by the last price. */
export type PurchasePriceType = 'avg' | 'last'

export type CountableProduct = Pick<Product, 'id' | 'name' | 'price' | 'category' | 'sum' | 'dotypos_unit'>

/** A product that was counted; the changes are known once the stocktaking is finished. */
export interface StocktakingProduct extends CountableProduct {
  pivot: {
    id: number
    original_state: number
    final_state: number | string
    count_change: number
    purchase_price_total_change: number
    selling_price_total_change: number
    total_stock_value: number
  }
}

export interface Stocktaking {
  id: number
  status: 'created' | 'finished'
  created_at: string
  finished_at: string | null
  /** The name of whoever finished it. */
  processed_by: string | null
  purchase_price_type: PurchasePriceType
}

export const useStocktaking = defineStore('stocktaking', () => ({
  get: (): Answer<{ stocktakings: Stocktaking[] }> => http.get('api/v2/owner/stocktaking'),

  /** `categories` has an empty entry if some products have no category. */
  show: ([id]: [id: number | string]): Answer<{
    stocktaking: Stocktaking & { products: StocktakingProduct[] }
    categories: (string | null)[]
    products: CountableProduct[]
  }> => http.get(path`api/v2/owner/stocktaking/${id}`),

  store: (): Answer<{ stocktaking: { id: number } }> => http.post('api/v2/owner/stocktaking'),

  update: ([id, purchase_price_type]: [id: number | string, type: PurchasePriceType]): Answer<Messages> =>
    http.put(path`api/v2/owner/stocktaking/${id}`, { purchase_price_type }),

  /** Writes the counted stock as it was typed; an empty text removes the product from the count. */
  upsertProduct: ([id, product_id, final_state]: [
    id: number | string,
    productId: number,
    counted: string,
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/stocktaking/${id}/upsert-product`, {
      product_id,
      final_state: withPoint(final_state),
    }),

  finishStocktaking: ([id]: [id: number | string]): Answer<Messages> =>
    http.post(path`api/v2/owner/stocktaking/${id}/finish`),

  download: ([id]: [id: number | string]): Answer<Blob> =>
    download('encoded', http.get(path`api/v2/owner/stocktaking/${id}/download`, bytes)),

  destroy: ([id]: [id: number | string]): Answer<Messages> => http.delete(path`api/v2/owner/stocktaking/${id}`),
}))
