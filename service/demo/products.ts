import { newProduct, type Product } from '../products'

type Seed = [name: string, type: Product['type'], category: string | null, price: number, stock: number]

const seeds: (Seed | [...Seed, unit: string, quantity: number])[] = [
  ['Mineral water 0.5 l', 'goods', 'Drinks', 1.2, 48, 'Milliliter', 500],
  ['Isotonic drink', 'goods', 'Drinks', 2.1, 31, 'Milliliter', 750],
  ['Energy drink', 'goods', 'Drinks', 2.4, 4, 'Milliliter', 250],
  ['Protein shake', 'goods_no_stock', 'Drinks', 3.5, 0],
  ['Espresso', 'goods_no_stock', 'Drinks', 1.6, 0],
  ['Protein bar', 'goods', 'Snacks', 2.9, 22],
  ['Nuts 50 g', 'goods', 'Snacks', 1.9, 2, 'Gram', 50],
  ['Banana', 'goods', 'Snacks', 0.6, 15],
  ['Towel rental', 'service', 'Services', 1.5, 0],
  ['Sauna entry', 'service', 'Services', 5, 0],
  ['Solarium minute', 'service', 'Services', 0.7, 0],
  ['Personal training', 'service', 'Services', 25, 0],
  ['Gym gloves', 'goods', 'Equipment', 14.9, 7],
  ['Shaker', 'goods', 'Equipment', 6.5, 12],
  ['Member card', 'goods', 'Equipment', 3, 140],
  ['Whey protein', 'ingredient', 'Ingredients', 0, 6, 'Gram', 1000],
  ['Bottle deposit', 'goods_no_stock', null, 0.15, 0],
  ['Resistance band set with door anchor, five strengths, in a bag', 'goods', 'Equipment', 24.5, -1],
]

/** The id of the deposit, which is sold with each bottle. */
const DEPOSIT = 17
const SHAKE = 4
const WHEY = 16

export const createProducts = (): Product[] =>
  seeds.map(([name, type, category, price, sum, dotypos_unit = 'Piece', quantity = 1], index) => {
    const id = index + 1
    const isGoods = type === 'goods'
    return newProduct({
      id,
      name,
      type,
      category,
      price,
      sum,
      dotypos_unit,
      quantity,
      tax: category === 'Snacks' ? 10 : category ? 20 : 0,
      identification: isGoods ? `20000${String(12_340_000 + index)}` : null,
      stock_alarm: isGoods ? 5 : null,
      purchase_price: isGoods && id % 2 ? Math.round(price * 60) / 100 : null,
      note: id === 13 ? 'Sizes M and L only' : null,
      not_sellable_separately: type === 'ingredient' ? 1 : 0,
      sync_dotypos: id < 9 ? 1 : 0,
      mandatory_products: id < 3 ? [DEPOSIT] : [],
      ingredients: id === SHAKE ? [{ product_id: id, ingredient_product_id: WHEY, unit_amount: 0.03 }] : [],
      dotypos_foreign_id: id < 9 ? `7204${1000 + id}` : null,
    })
  })
