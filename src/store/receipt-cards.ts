import { defineStore } from 'pinia'
import { bodyOf, http, keysOf, path, type Answer, type Messages, type Values } from '@/platform/http'
import type { Product } from './products'
import type { Supplier } from './suppliers'

/** A line of a receipt card. Numbers that staff typed stay text. */
export interface ReceiptCardItem extends Pick<Product, 'id' | 'name' | 'quantity' | 'dotypos_unit'> {
  /** The stock when the line was added, in the product's unit. */
  original_stock?: number
  tax: number | string | null
  pivot: {
    /** Below zero the pieces leave the stock. */
    count: number | string
    /** Of one piece, with VAT. */
    purchase_price: number | string
    purchase_price_total?: number | string
  }
}

/** A receipt card as it is saved. */
export interface ReceiptCardBody {
  /** If it is empty, the service makes a code. */
  code: string | null
  /** The name of whoever took the goods in. */
  processed_by: string
  supplier_id: number | null
  billing_date: string | null
  products: ReceiptCardItem[]
  /** The number of the supplier's invoice. */
  invoice_id: string | null
  note: string | null
}

/** Goods that came into the stock, or left it. */
export interface ReceiptCard extends ReceiptCardBody {
  id: number
  supplier: Pick<Supplier, 'id' | 'company_name'> | null
}

export const receiptCardKeys = keysOf<ReceiptCardBody>()([
  'code',
  'processed_by',
  'supplier_id',
  'billing_date',
  'products',
  'invoice_id',
  'note',
])
type ReceiptCardValues = Values<ReceiptCardBody, typeof receiptCardKeys>

export const useReceiptCards = defineStore('receipt-cards', () => ({
  getReceiptCards: ([page, perPage, search = null, products = []]: [
    page: number,
    perPage: number,
    search?: string | null,
    productIds?: number[],
  ]): Answer<{ receipt_cards: ReceiptCard[]; suppliers: Supplier[]; tax_payer: boolean; total_items: number }> =>
    http.post(
      path`api/v2/owner/warehouse/receipt-cards/index?page=${page}&per_page=${perPage}`,
      { search, products },
      { changesNothing: true },
    ),

  getReceiptCard: ([id]: [id: number]): Answer<{ receipt_card: ReceiptCard }> =>
    http.get(path`api/v2/owner/warehouse/receipt-cards/${id}`),

  storeReceiptCard: (values: ReceiptCardValues): Answer<Messages> =>
    http.post('api/v2/owner/warehouse/receipt-cards', bodyOf(receiptCardKeys, values)),

  updateReceiptCard: ([id, ...values]: [id: number, ...ReceiptCardValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/warehouse/receipt-cards/${id}`, bodyOf(receiptCardKeys, values)),

  deleteReceiptCard: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/warehouse/receipt-cards/${id}`),
}))
