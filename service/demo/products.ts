/** Something that the gym sells or uses. */
export interface Product {
  id: number
  name: string
  name_formatted: string
  type: 'goods' | 'goods_no_stock' | 'service' | 'ingredient'
  price: number
  tax: number
  /** How many are in stock. */
  sum: number
  identification: string | null
  category: string | null
  stock_alarm: number | null
  purchase_price: number | null
  mandatory_products: number[]
  dotypos_foreign_id: string | null
  [field: string]: unknown
}

/** One line of a sale, as the sale dialog sends it. */
export interface SaleItem {
  id: number
  name: string
  price: number | string
  count: number
  discount: number
}

/** A closed sale. */
export interface Order {
  id: number
  sold_at: string
  created_at: string
  connectable_id: number | null
  evided_by: { name: string }
  payment_method: string
  items: {
    id: number
    name: string
    pivot: { quantity: number; price: number; discount_percent: number; vat_amount: number }
  }[]
  total_price_discounted: number
  no_sale_evidence: number
  cash_register_id: number | null
  [field: string]: unknown
}

/** An open account: what somebody takes before it is paid. */
export interface Receipt {
  id: number
  type: 'client' | 'locker' | 'special_card'
  holder_id: number
  products: SaleItem[]
  payment_method: string | null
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

export function createProducts(): Product[] {
  const rows: [name: string, type: Product['type'], category: string, price: number, stock: number][] = [
    ['Mineral water 0.5 l', 'goods', 'Drinks', 1.2, 48],
    ['Isotonic drink', 'goods', 'Drinks', 2.1, 31],
    ['Energy drink', 'goods', 'Drinks', 2.4, 4],
    ['Protein shake', 'goods_no_stock', 'Drinks', 3.5, 0],
    ['Espresso', 'goods_no_stock', 'Drinks', 1.6, 0],
    ['Protein bar', 'goods', 'Snacks', 2.9, 22],
    ['Nuts 50 g', 'goods', 'Snacks', 1.9, 2],
    ['Banana', 'goods', 'Snacks', 0.6, 15],
    ['Towel rental', 'service', 'Services', 1.5, 0],
    ['Sauna entry', 'service', 'Services', 5, 0],
    ['Solarium minute', 'service', 'Services', 0.7, 0],
    ['Personal training', 'service', 'Services', 25, 0],
    ['Gym gloves', 'goods', 'Equipment', 14.9, 7],
    ['Shaker', 'goods', 'Equipment', 6.5, 12],
    ['Member card', 'goods', 'Equipment', 3, 140],
    ['Whey protein', 'ingredient', 'Ingredients', 0, 5200],
  ]
  return rows.map(([name, type, category, price, sum], index) => ({
    ...{ id: index + 1, name, name_formatted: name, type, category, price, sum },
    tax: 20,
    identification: type === 'goods' ? `85841${String(12_340_000 + index)}` : null,
    stock_alarm: type === 'goods' ? 5 : null,
    purchase_price: type === 'goods' ? Math.round(price * 60) / 100 : null,
    mandatory_products: [],
    dotypos_foreign_id: null,
  }))
}
