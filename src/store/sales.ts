/*
 * Changes, annotates and deletes sales through the service, one request per method. The store
 * holds no sales and the answers are typed as messages only, so a caller that needs the new state
 * has to load it elsewhere.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { WordlinePayment } from './orders'

/** A membership that was sold. */
export interface Sale {
  id: number
  name: string
  sold_at: string
  created_at: string
  quantity: number
  evided_by: { name: string } | null
  client_id: number | null
  client_name: string | null
  payment_method: string
  /**
   * May be text, so convert it before adding: "100" + 20 gives "10020".
   */
  price: number | string
  /** In whole percent. */
  discount: number
  discounted_price: number
  /** The rate in percent. */
  vat_amount: number | string
  note: string | null
  no_sale_evidence: boolean | number
  dotypos_foreign_id: string | null
  wordline_payment: WordlinePayment | null
}

export const useSales = defineStore('sales', () => ({
  // Price, discount and VAT rate are neighbours that all accept numbers, so swapped values still
  // compile. All six fields go out on each call, null included, so pass the unchanged ones as
  // well.
  updateSale: ([id, name, payment_method, quantity, price, discount, vat_amount]: [
    id: number,
    name: string | null,
    paymentMethod: string,
    quantity: number,
    price: number | string | null,
    discount: number | string | null,
    vatRate: number,
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/warehouse/sales/${id}`, {
      name,
      payment_method,
      quantity,
      price,
      discount,
      vat_amount,
    }),

  /** The note of a membership that was sold, or of a product. */
  updateSaleNote: ([type, id, note]: [
    type: 'sale' | 'product_stats',
    id: number,
    note: string | null,
  ]): Answer<Messages> =>
    http.post('api/v2/owner/warehouse/sales-products/note', { type, id, note }, { harmless: true }),

  // Takes no type, unlike `updateSaleNote`, so the id must be that of a sale.
  deleteSale: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/warehouse/sales/${id}`),
}))
