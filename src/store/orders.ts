import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { OnlinePaymentDocument } from './online-payments'

/** A line of a sale. */
export interface OrderItem {
  name: string
  pivot: {
    quantity: number
    /** Of one piece, before the discount. */
    price: number
    discount_percent: number
    /** The rate in percent. */
    vat_amount: number
  }
}

export interface DotypayPayment {
  id: number
  /** The payment's name at the payment service. */
  service_id: string
  amount: number
  /** "paid", "failed", or still on its way. */
  status: string
  created_at: string
  paid_at: string | null
}

/** What a terminal prints: a copy for the merchant, and mostly one for the cardholder. */
export interface WordlinePrintData {
  receipts: { recipient: { name: string }; value: string }[]
}

export interface WordlinePayment {
  id: number
  amount: number
  status: string
  created_at: string
  paid_at: string | null
  /** Sometimes as JSON text. */
  print_data: WordlinePrintData | string | null
}

/** A closed sale of products. */
export interface Order {
  id: number
  sold_at: string
  created_at: string
  connectable_id: number | null
  /** The client. */
  connectable: { id: number; user: { name: string; email: string | null } | null } | null
  evided_by: { name: string } | null
  payment_method: string
  items: OrderItem[]
  total_price_discounted: number
  /** The sale is hidden: it is left out of the sales records. */
  no_sale_evidence: boolean | number
  /** Set once the point of sale has issued its receipt. */
  dotypos_foreign_id: string | null
  dotypay_payment: DotypayPayment | null
  wordline_payment: WordlinePayment | null
  online_payment_documents: (OnlinePaymentDocument & { type: string })[]
}

/** Whether hidden sales are left out (null), are included, or are the only ones. */
export type SalesVisibility = null | 'all' | 'no_sale_evidence'

export type SalesRange = [dateFrom: string, dateTo: string, staffId?: number | null, paymentMethods?: string[]]

/** The filter of every list, report and export of sales. */
export const salesFilter = (...[date_from, date_to, staff_id = null, payment_methods = []]: SalesRange) => ({
  date_from,
  date_to,
  staff_id,
  payment_methods,
})

type OrdersFilter = [...SalesRange, visibility?: SalesVisibility, onlyUnpaidDotypay?: boolean]

const ordersFilter = (...[from, to, staffId, methods, no_sale_evidence, onlyUnpaid]: OrdersFilter) => ({
  ...salesFilter(from, to, staffId, methods),
  no_sale_evidence,
  only_unpaid_dotypay: onlyUnpaid || 0,
})

interface SoldItem {
  name: string
  quantity: number
  unit_price: number
  discount_percent: number
  price_without_vat: number
  /** The rate in percent. */
  vat_amount: number
  vat: number
  price_discounted: number
}

interface VatSum {
  /** The rate in percent. */
  vat_amount: number
  price: number
  price_without_vat: number
  vat: number
}

export const useOrders = defineStore('orders', () => ({
  getOrders: ([from, to, staffId, methods, visibility, onlyUnpaid, per_page, page]: [
    dateFrom: string,
    dateTo: string,
    staffId: number | null | undefined,
    paymentMethods: string[] | undefined,
    visibility: SalesVisibility | undefined,
    onlyUnpaidDotypay: boolean,
    perPage: number,
    page: number,
  ]): Answer<{ orders: Order[]; total: number; total_items: number }> =>
    http.post(
      path`api/v2/manager/orders?page=${page}`,
      {
        ...ordersFilter(from, to, staffId, methods, visibility, onlyUnpaid),
        per_page,
      },
      { changesNothing: true },
    ),

  getOrdersSalesReport: (filter: OrdersFilter): Answer<{ orders: SoldItem[]; total: number }> =>
    http.post('api/v2/owner/orders/sales-report', ordersFilter(...filter), { changesNothing: true }),

  getOrdersVatSalesReport: (filter: OrdersFilter): Answer<{ vat_values: VatSum[] }> =>
    http.post('api/v2/owner/orders/sales-vat-report', ordersFilter(...filter), { changesNothing: true }),

  changePaymentMethod: ([type, id, payment_method]: [
    type: 'order',
    id: number,
    paymentMethod: string,
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/orders/${id}/payment-method`, { type, payment_method }, { acts: true }),

  /** Hides a sale that is shown, and the other way round. */
  changeNoSaleEvidence: ([id, isHidden]: [id: number, isHidden: boolean | number]): Answer<Messages> =>
    http.post(
      path`api/v2/owner/orders/${id}/change-no-sale-evidence`,
      { no_sale_evidence: isHidden ? 0 : 1 },
      { harmless: true },
    ),

  updateDateTimeOfOrder: ([id, date_time]: [id: number, dateTime: string]): Answer<Messages> =>
    http.post(path`api/v2/owner/orders/${id}/change-sold-at`, { date_time }, { harmless: true }),

  deleteOrder: ([id, returnsStock]: [id: number, returnsStock: boolean]): Answer<Messages> =>
    http.post(path`api/v2/owner/orders/${id}/delete`, { reverse_stock_status: returnsStock ? 1 : 0 }),

  generateOrderInvoice: ([id, sendsEmail]: [id: number, sendsEmail: boolean]): Answer<Messages> =>
    http.post(path`api/v2/owner/orders/${id}/generate-invoice`, { send_email: sendsEmail ? 1 : 0 }),

  regenerateDocuments: ([id, sendsEmail]: [id: number, sendsEmail: boolean]): Answer<Messages> =>
    http.post(path`api/v2/owner/orders/${id}/regenerate-documents`, { send_email: sendsEmail ? 1 : 0 }),
}))
