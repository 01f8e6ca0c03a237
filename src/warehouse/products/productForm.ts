import type { useForm } from '@/core/form'
import { readNumber, withoutThousands } from '@/shell/fields/numbers'
import type { Product, ProductBody } from '@/store/products'

export type ProductFields = ReturnType<typeof useForm<ProductBody>>

/** A new product, which takes over what the latest one has of the gym's habits. */
export const newProduct = (latest?: Product): ProductBody => ({
  name: '',
  type: 'goods',
  category: latest?.category || '',
  dotypos_unit: 'Piece',
  quantity: '',
  price: '',
  tax: latest ? latest.tax : 0,
  identification: '',
  stock_alarm: '',
  note: '',
  not_sellable_separately: 0,
  sync_dotypos: Number(latest?.sync_dotypos ?? 0),
  products: [],
  purchase_price: null,
})

export const formOf = (product: Product): ProductBody => ({
  ...product,
  type: product.type as ProductBody['type'],
  products: product.products.map(({ id }) => id),
  not_sellable_separately: Number(product.not_sellable_separately),
  sync_dotypos: Number(product.sync_dotypos),
})

/**
 * As it was typed, but for thousands: they would mean something else in another language. So would a stored "1,250",
 * which somebody else may have typed for 1.25.
 */
export const quantityOf = ({ quantity }: Pick<ProductBody, 'quantity'>, stored?: Product) =>
  typeof quantity === 'string' && quantity !== stored?.quantity && readNumber(quantity) !== undefined
    ? withoutThousands(quantity)
    : quantity

/** What the service gets. A field that was emptied holds null. */
export const bodyOf = (form: ProductBody, stored?: Product): ProductBody => ({
  ...form,
  price: form.price ?? '',
  quantity: quantityOf(form, stored),
  not_sellable_separately: form.type === 'ingredient' ? form.not_sellable_separately : '',
})
