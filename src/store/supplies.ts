import { defineStore } from 'pinia'
import { http, path, type Answer } from '@/platform/http'

/** One change of a product's stock. */
export interface Supply {
  id: number
  /** The stock before it. */
  original_state: number
  /** What was taken out; below zero it was put in. */
  count: number
  price: number | null
  discount: number | null
  sold_at: string
  evided_by: { name: string } | null
  /** Set when it is a line of a receipt card. */
  receipt_card_id: number | null
  /** "stock_deduct" or "stocktaking"; anything else is a sale. */
  type: string
  payment_method: string | null
}

export const useSupplies = defineStore('supplies', () => ({
  getProductSupplies: ([productId, from, to]: [productId: number, dateFrom: string, dateTo: string]): Answer<{
    supplies: Supply[]
  }> => http.get(path`api/v2/owner/warehouse/products/${productId}/supplies/${from}/${to}`),
}))
