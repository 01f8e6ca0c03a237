import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import {
  bodyOf,
  completed,
  http,
  keysOf,
  multipart,
  path,
  withPoint,
  type Answer,
  type Messages,
  type Option,
  type Values,
} from '@/platform/http'
import type { CashRegister } from './cash-register-movements'
import type { SaleItem } from './client-tickets'
import { ofGym } from './index'
import { salesFilter, type SalesRange, type SalesVisibility } from './orders'

export type ProductType = 'goods' | 'goods_no_stock' | 'service' | 'ingredient'
export type ProductUnit = 'Piece' | 'Gram' | 'Kilogram' | 'Milliliter' | 'Liter'

/** How much of an ingredient one piece of a product takes. */
export interface ProductIngredient {
  product_id: number
  ingredient_product_id: number
  /** As it was typed. */
  unit_amount: number | string
}

/** What the gym sells or uses. */
export interface Product {
  id: number
  name: string
  name_formatted: string
  /** A "ticket" stands for a membership that is sold like a product. */
  type: ProductType | 'ticket'
  /** With VAT. */
  price: number
  price_without_vat: number | null
  /** The VAT rate in percent. */
  tax: number | null
  /** How many are in stock. */
  sum: number
  /** The unit, and how much of it one piece holds. */
  dotypos_unit: ProductUnit | null
  quantity: number | string | null
  /** The stock at which to warn. */
  stock_alarm: number | null
  /** The barcode. */
  identification: string | null
  category: string | null
  note: string | null
  /** What is sold along with it. When the product is saved, only the ids are sent. */
  products: Option[]
  mandatory_products: number[]
  ingredients: ProductIngredient[]
  /** With VAT. If it is null, the average of what was paid counts. */
  purchase_price: number | null
  purchase_prices_average: number | null
  not_sellable_separately: boolean | number
  sync_dotypos: boolean | number
  dotypos_foreign_id: string | null
}

/** A product as it is saved; numbers are as they were typed. */
export interface ProductBody {
  name: string
  type: ProductType
  identification: string | null
  quantity: number | string | null
  price: number | string
  tax: number | string | null
  dotypos_unit: ProductUnit | null
  sync_dotypos: boolean | number
  note: string | null
  products: number[]
  not_sellable_separately: number | ''
  category: string | null
  stock_alarm: number | string | null
  purchase_price: number | string | null | undefined
}

export const productKeys = keysOf<ProductBody>()([
  'name',
  'type',
  'identification',
  'quantity',
  'price',
  'tax',
  'dotypos_unit',
  'sync_dotypos',
  'note',
  'products',
  'not_sellable_separately',
  'category',
  'stock_alarm',
  'purchase_price',
])
type ProductValues = Values<ProductBody, typeof productKeys>

function productBody(values: ProductValues) {
  const body = bodyOf(productKeys, values)
  const { price, purchase_price } = body
  const alarm = withPoint(String(body.stock_alarm ?? ''))
  return {
    ...body,
    price: withPoint(String(price)),
    stock_alarm: Number(alarm) === 0 ? null : alarm,
    purchase_price: (purchase_price ?? '') === '' ? null : withPoint(String(purchase_price)),
  }
}

/** One product of a closed sale. */
export interface ProductSale {
  id: number
  product: { name: string } | null
  sold_at: string
  evided_by: { name: string } | null
  payment_method: string
  count: number
  price: number
  discount: number
  discounted_price_total: number
  note: string | null
  no_sale_evidence: boolean | number
}

/** A product that was removed from an open account before it was closed. */
export interface CanceledProduct {
  id: number
  name: string
  created_at: string
  quantity: number
  /** The name of whoever removed it. */
  evided_by: string | null
  price: number
  discount: number
  discounted_price_total: number
}

export interface PurchasePrice {
  id: number
  created_at: string
  purchase_price: number
}

/** A product of the point of sale. Its other fields are sent back unchanged. */
export interface DotyposProduct {
  id: number | string
  name: string
  priceWithoutVat: number | string
  /** Set when it is linked to a product already. */
  externalId: string | null
  /** The product to link it to. Without one, a new product of the chosen type is made. */
  selectedSync?: number | null
  internalType?: ProductType
  synchronize?: boolean
}

interface DotyposPage {
  firstPage: number | string
  nextPage: number | string | null
  lastPage: number | string
  totalItemsCount: number | string
  data: DotyposProduct[]
}

/** Which products a list holds. */
export type ProductsFilter = 'all' | 'goods' | 'services' | 'ingredients' | 'goods_and_ingredients'

type ExportFilter = [...SalesRange, categories?: string[], products?: number[]]

const exportFilter = (...[from, to, staffId, methods, categories = [], products = []]: ExportFilter) => ({
  ...salesFilter(from, to, staffId, methods),
  categories,
  products,
})

export const useProducts = defineStore('products', () => ({
  /** What can be sold, for every product picker. */
  globalProducts: ofGym<Product[]>([]),
  mostUsualProducts: ofGym<Product[]>([]),
  /** When the list was loaded, as the gym writes dates. */
  lastSynchronizedProducts: ofGym<string | null>(null),
  criticalProductsCount: ofGym(0),

  getProductsList: (): Answer<{
    products: Product[]
    most_usual_products: Product[]
    cash_registers: CashRegister[]
  }> =>
    completed(http.get('api/v2/manager/products/list'), {
      products: [{ mandatory_products: [] }],
      most_usual_products: [],
    }),

  getProducts: ([filter, categories]: [filter: ProductsFilter, categories?: string[]]): Answer<{
    products: Product[]
    categories: string[]
  }> =>
    completed(http.post(path`api/v2/manager/products/${filter}`, { categories }, { changesNothing: true }), {
      products: [{ products: [], ingredients: [] }],
    }),

  getProductWarehouseStats: (): Answer<{ total_stock_value: number }> =>
    http.get('api/v2/owner/warehouse/products/stats'),

  storeProduct: (values: ProductValues): Answer<Messages> => http.post('api/v2/owner/products', productBody(values)),

  updateProduct: ([id, ...values]: [id: number, ...ProductValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/products/${id}`, productBody(values)),

  updateProductIngredients: ([id, ingredients]: [id: number, ingredients: ProductIngredient[]]): Answer<Messages> =>
    http.put(path`api/v2/owner/products/${id}/ingredients`, { ingredients }),

  delete: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/products/${id}`),

  getProductsPurchasePrices: ([id]: [id: number]): Answer<{ purchase_prices: PurchasePrice[] }> =>
    http.get(path`api/v2/owner/products/${id}/purchase-prices`),

  updateProductsPurchasePrice: ([id, priceId, price]: [
    id: number,
    priceId: number,
    price: number | string,
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/products/${id}/purchase-prices/${priceId}`, {
      purchase_price: withPoint(String(price)),
    }),

  importProducts([file]: [file: File]): Answer<Messages> {
    const form = new FormData()
    form.append('document', file)
    return http.post('api/v2/owner/products/import', form, multipart)
  },

  exportProducts: (): Answer<Blob> =>
    download('dated', http.post('api/v2/owner/warehouse/products/download', {}, bytes)),

  /** For whoever runs the service. */
  exportKavoroProducts: (): Answer<Blob> =>
    download('dated', http.post('api/v2/owner/warehouse/products/for-kavoro/download', {}, bytes)),

  /** `products` is missing when the point of sale has none. */
  prepareDotyposSynchronize: ([page]: [page: number]): Answer<{ products?: DotyposPage | null; etag: string | null }> =>
    http.post('api/v2/owner/products/dotypos/synchronize/prepare', { page }, { changesNothing: true }),

  /** `etag` comes from `prepareDotyposSynchronize`, with the newest page. */
  synchronizeDotyposProducts: ([products, etag]: [products: DotyposProduct[], etag: string | null]): Answer<Messages> =>
    http.post('api/v2/owner/products/dotypos/synchronize', { products, etag }),

  /** What is sold along with the visit of somebody who isn't a client. */
  getAttendanceProductsList: (): Answer<{ attendance_products: Product[] }> =>
    http.get('api/v2/manager/warehouse/products/attendance'),

  syncAttendanceProductsList: ([products]: [ids: number[]]): Answer<Messages> =>
    http.put('api/v2/owner/warehouse/products/attendance', { products }),

  // ---- Sales ----

  storeOneTimeReceipt: ([
    print,
    products,
    method,
    soldAt,
    clientId,
    terminalId,
    ticketId,
    registerId,
    isHidden,
    ...connection
  ]: [
    print: boolean,
    products: SaleItem[],
    paymentMethod: string,
    soldAt: string | null,
    clientId: number | null,
    dotypayTerminalId: number | null,
    /** The membership whose credit pays. */
    ticketId: number | null | undefined,
    cashRegisterId: number | null,
    isHidden: boolean,
    connectType?: string | null,
    connectId?: number | null,
  ]): Answer<Messages & { order: { id: number } }> =>
    http.post('api/v2/manager/products/one-time-receipt', {
      dotypos_print: print,
      products,
      payment_method: method,
      sale_date_time: soldAt,
      client_id: clientId,
      dotypay_terminal_id: terminalId,
      ticket_id: ticketId || -1,
      cash_register_id: registerId,
      no_sale_evidence: isHidden ? 1 : 0,
      connect_type: connection[0] ?? null,
      connect_id: connection[1] ?? null,
    }),

  getProductsSales: ([from, to, staffId, methods, categories, products, visibility = false, per_page, page]: [
    dateFrom: string,
    dateTo: string,
    staffId: number | null | undefined,
    paymentMethods: string[] | undefined,
    categories: string[] | undefined,
    products: number[] | undefined,
    visibility: SalesVisibility | undefined | false,
    perPage: number,
    page: number,
  ]): Answer<{
    sales: ProductSale[]
    categories: string[]
    total_items: number
    /** The sums come with the first page only. */
    total?: number
    total_net?: number
    total_previous_period?: number
    total_net_previous_period?: number
  }> =>
    http.post(
      path`api/v2/manager/warehouse/products/sales?page=${page}`,
      {
        ...exportFilter(from, to, staffId, methods, categories, products),
        no_sale_evidence: visibility,
        per_page,
      },
      { changesNothing: true },
    ),

  getCanceledProducts: ([date_from, date_to, staff_id = null, per_page, page]: [
    dateFrom: string,
    dateTo: string,
    staffId: number | null | undefined,
    perPage: number,
    page: number,
  ]): Answer<{ canceled_products: CanceledProduct[]; total_items: number }> =>
    http.post(
      path`api/v2/owner/warehouse/products/canceled?page=${page}`,
      { date_from, date_to, staff_id, per_page },
      { changesNothing: true },
    ),

  exportProductSales: (filter: ExportFilter): Answer<Blob> =>
    download('quoted', http.post('api/v2/owner/warehouse/products/sales/download', exportFilter(...filter), bytes)),

  exportOneListProductSales: (filter: ExportFilter): Answer<Blob> =>
    download(
      'quoted',
      http.post('api/v2/owner/stats/products/sales/one-list/download', exportFilter(...filter), bytes),
    ),

  /** The sales summed by VAT rate. */
  exportTotalVat: (filter: ExportFilter): Answer<Blob> =>
    download(
      'quoted',
      http.post('api/v2/owner/stats/products/sales/total-vat/download', exportFilter(...filter), bytes),
    ),
}))
