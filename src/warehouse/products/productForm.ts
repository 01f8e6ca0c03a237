import type { useForm } from '@/core/form'
import { readNumber, withoutThousands } from '@/shell/fields/numbers'
import type { Product, ProductBody } from '@/store/products'

export type ProductFields = ReturnType<typeof useForm<ProductBody>>

/** The fields of a new product. What is mostly the same for a gym's products is taken over from the latest one. */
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
 * The unit quantity as it is sent. Separators of thousands are removed, since other languages read them as decimal
 * points. A stored text isn't touched: somebody may have typed "1,250" for 1.25.
 */
export const quantityOf = ({ quantity }: Pick<ProductBody, 'quantity'>, stored?: Product) =>
  typeof quantity === 'string' && quantity !== stored?.quantity && readNumber(quantity) !== undefined
    ? withoutThousands(quantity)
    : quantity

/** What is sent to the service. An emptied price field gives null, which is sent as an empty text. */
export const bodyOf = (form: ProductBody, stored?: Product): ProductBody => ({
  ...form,
  identification: form.identification && String(form.identification).trim(), // a scanner reads no pasted blank
  price: form.price ?? '',
  quantity: quantityOf(form, stored),
  not_sellable_separately: form.type === 'ingredient' ? form.not_sellable_separately : '',
})
