import { cloneVNode, h } from 'vue'
import { formatMoney } from '@/core/formats'
import { t } from '@/platform/texts'
import { drawIcon } from '@/shell/widgets/PlainIcon'
import type { Product } from '@/store/products'
import { exact, pieceHolds } from '../units'

/** A small icon with a tip. The list has hundreds of rows, so they are made of plain elements and not of components. */
const mark = (icon: string, look: string, tip: string) => cloneVNode(drawIcon(icon, 18, look), { 'data-tip': tip })

/** A product's name, with icons for what else is known about it. */
export function drawName({ name, dotypos_foreign_id, identification, products, stock_alarm, ...product }: Product) {
  const alarm = exact(Number(stock_alarm) * pieceHolds(product))
  return h('span', { class: 'product-name' }, [
    dotypos_foreign_id
      ? mark('mdi-sync', 'text-success', `${t('synchronized_in_dotypos')} ${dotypos_foreign_id}`)
      : null,
    h('span', name),
    identification ? mark('mdi-barcode', 'text-success', `${t('identification_barcode')} ${identification}`) : null,
    products.length
      ? mark('mdi-link-variant', 'text-success', `${t('mandatory_connected_products')} (${products.length})`)
      : null,
    stock_alarm ? mark('mdi-bell', 'text-warning', `${t('low_stock_warning')} (${alarm})`) : null,
  ])
}

/** What a piece costs the gym, as staff have set it or else on average. */
export const purchasePriceMark = ({ purchase_price, purchase_prices_average }: Product) => ({
  icon: 'mdi-cart-arrow-down',
  class: purchase_price ? 'text-warning' : 'text-success',
  text: purchase_price
    ? `${t('purchase_price')}: ${formatMoney(purchase_price)}`
    : `${t('purchase_price')} (${t('average')}): ${formatMoney(purchase_prices_average)}`,
})

export const isComposed = ({ type }: Pick<Product, 'type'>) => type === 'goods' || type === 'goods_no_stock'
export const hasStock = ({ type }: Pick<Product, 'type'>) => type === 'goods' || type === 'ingredient'

export function stockLook({ sum, stock_alarm }: Pick<Product, 'sum' | 'stock_alarm'>) {
  const stock = Number(sum)
  if (stock < 0) return 'text-error'
  if (stock === 0) return undefined
  return stock_alarm && Number(stock_alarm) >= stock ? 'text-warning' : 'text-success'
}
