import { newId } from './time'

/** How much of an ingredient goes into one piece of a product. */
interface Ingredient {
  product_id: number
  ingredient_product_id: number
  unit_amount: number | string
}

/** Something that the gym sells or uses. */
export interface Product {
  id: number
  name: string
  name_formatted: string
  type: 'goods' | 'goods_no_stock' | 'service' | 'ingredient'
  price: number
  tax: number | null
  /** How many are in stock. */
  sum: number
  /** How much of the unit one piece holds. */
  quantity: number | string | null
  dotypos_unit: string | null
  identification: string | null
  category: string | null
  stock_alarm: number | null
  purchase_price: number | null
  note: string | null
  not_sellable_separately: number
  sync_dotypos: number
  /** The ids of what is sold along with it. */
  mandatory_products: number[]
  ingredients: Ingredient[]
  dotypos_foreign_id: string | null
}

/** One line of a sale, as the sale dialog sends it: what staff typed stays text. */
export interface SaleItem {
  id: number
  name: string
  price: number | string
  count: number | string
  discount: number | string
  type?: string
}

export interface OrderItem {
  id: number
  name: string
  /** The line's own id and note, and its figures. */
  pivot: {
    id: number
    quantity: number
    price: number
    discount_percent: number
    vat_amount: number
    note: string | null
  }
}

/** What a sale of products and one of a membership have in common. */
interface Sold {
  id: number
  sold_at: string
  created_at: string
  evided_by: { name: string }
  evided_by_id: number
  payment_method: string
  no_sale_evidence: number
  cash_register_id: number | null
  dotypos_foreign_id: string | null
  wordline_payment: { status: string } | null
}

/** A payment that a card terminal takes. */
export interface TerminalPayment {
  id: number
  service_id: string
  terminal_id: number
  amount: number
  status: 'created' | 'paid' | 'failed'
  /** What the terminal said last: 0 is a success. */
  result_code?: number
  created_at: string
  paid_at: string | null
}

/** A closed sale of products. */
export interface Order extends Sold {
  /** The client's id. */
  connectable_id: number | null
  items: OrderItem[]
  total_price_discounted: number
  /** The membership whose credit paid. */
  ticket_id: number | null
  dotypay_payment: TerminalPayment | null
  online_payment_documents: { id: number; number: string; type: string }[]
}

/** A membership that was sold. */
export interface MembershipSale extends Sold {
  name: string
  quantity: number
  client_id: number | null
  client_name: string | null
  dotypay_payment?: TerminalPayment
  /** The template that was charged. */
  base_ticket_id: number | null
  price: number
  discount: number
  discounted_price: number
  vat_amount: number
  note: string | null
}

/** What somebody has taken and not paid yet. */
export interface Account {
  products: SaleItem[]
  payment_method?: string | null
  /** The membership whose credit will pay for them. */
  ticket_id?: number | null
}

/** An open account. That of a check-in stands in the check-in itself. */
export interface Receipt extends Account {
  id: number
  type: 'client' | 'locker' | 'special_card'
  /** The id of the client, of the occupied locker or of the special card's entry. */
  holder_id: number
  special_card?: { name: string }
  updated_at: string
}

export interface CashMovement {
  id: number
  cash_register_id: number | null
  created_at: string
  amount: number
  original_state: number
  final_state: number
  evided_by: { name: string }
  evided_by_id: number
  note: string | null
  movable_type: string | null
  movable: object | null
}

/** Something that was taken off an open account. */
export interface CanceledProduct {
  id: number
  name: string
  created_at: string
  quantity: number
  /** The name of whoever took it off. */
  evided_by: string
  evided_by_id: number
  price: number
  discount: number
  discounted_price_total: number
}

/** A change of a product's stock: the count was taken out, or put in when negative. */
export interface StockMovement {
  id: number
  product_id: number
  original_state: number
  count: number
  price: number | null
  discount: number
  sold_at: string
  evided_by: { name: string } | null
  receipt_card_id: number | null
  type: 'sale' | 'stock_deduct' | 'stocktaking'
  payment_method: string | null
}

/** A new product with the given fields; all others have their usual values. */
export const newProduct = (known: Partial<Product> & { name: string }): Product => ({
  id: newId(),
  name_formatted: known.name,
  type: 'goods',
  price: 0,
  tax: 20,
  sum: 0,
  quantity: 1,
  dotypos_unit: 'Piece',
  identification: null,
  category: null,
  stock_alarm: null,
  purchase_price: null,
  note: null,
  not_sellable_separately: 0,
  sync_dotypos: 0,
  mandatory_products: [],
  ingredients: [],
  dotypos_foreign_id: null,
  ...known,
})
