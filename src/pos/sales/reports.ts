/*
 * Turns the answers of the two sales report actions into rows of printable texts and passes them
 * to `printTable` with columns and a heading. The sales report takes its total as the action
 * returned it, while the VAT report works its own out from the formatted rows. Columns find their
 * cells by key, so a key renamed in the rows must be renamed in the columns, too.
 */
import { formatAmount, formatDate, formatDateTime } from '@/core/formats'
import { printTable } from '@/core/print'
import { t } from '@/platform/texts'
import type { useOrders } from '@/store/orders'

type Orders = ReturnType<typeof useOrders>
/**
 * Taken from the store's action, so a changed answer shows up here as a type error.
 */
type Data<Action extends 'getOrdersSalesReport' | 'getOrdersVatSalesReport'> = Awaited<
  ReturnType<Orders[Action]>
>['data']

/** The rows of the printed sales report. The last one is the total. */
export const salesRows = ({ orders, total }: Data<'getOrdersSalesReport'>) => [
  ...orders.map(({ name, quantity, vat_amount, ...row }) => ({
    name,
    unit_price: formatAmount(row.unit_price),
    quantity,
    discount_percent: Number(row.discount_percent) ? `${row.discount_percent}%` : '-',
    price_without_vat: formatAmount(row.price_without_vat),
    vat_amount,
    vat: formatAmount(row.vat),
    price_discounted: formatAmount(row.price_discounted),
  })),
  {
    name: t('total'),
    ...{ unit_price: '-', quantity: '-', discount_percent: '-', price_without_vat: '-', vat_amount: '-', vat: '-' },
    price_discounted: formatAmount(total),
  },
]

/**
 * The rows of the printed VAT report, one for each rate. The last row adds up the rounded amounts above it, so that the
 * printed sums are right.
 */
export function vatRows({ vat_values }: Data<'getOrdersVatSalesReport'>) {
  // Formatting comes before adding: three amounts of 0.333 are printed as 0.33 each, and the last
  // row says 0.99, not 1.00.
  const rows = vat_values.map(({ vat_amount, price_without_vat, vat, price }) => ({
    vat_amount: formatAmount(vat_amount),
    price_without_vat: formatAmount(price_without_vat),
    vat: formatAmount(vat),
    price: formatAmount(price),
  }))
  // `Number` has to be able to read what `formatAmount` returns; a grouping sign in it would turn
  // the sum into NaN. Without any rates the sum stays at 0.
  const sum = (key: 'price_without_vat' | 'vat' | 'price') =>
    formatAmount(rows.reduce((total, row) => total + Number(row[key]), 0))
  return [
    ...rows,
    { vat_amount: t('total'), price_without_vat: sum('price_without_vat'), vat: sum('vat'), price: sum('price') },
  ]
}

/**
 * The second line holds the moment of printing, not a day of the period.
 */
const heading = (title: string, from: string, to: string) => [
  `${title} (${formatDate(from)} - ${formatDate(to)})`,
  `${t('from_day')}: ${formatDateTime(new Date())}`,
]

export const printSalesReport = (data: Data<'getOrdersSalesReport'>, from: string, to: string) =>
  printTable({
    rows: salesRows(data),
    columns: [
      ['name', t('title')],
      ['unit_price', t('unit_price')],
      ['quantity', t('quantity')],
      ['discount_percent', t('discount')],
      ['price_without_vat', t('price_without_vat')],
      ['vat_amount', t('vat_amount')],
      ['vat', t('vat')],
      ['price_discounted', t('total')],
    ],
    heading: heading(t('sales_report'), from, to),
  })

export const printVatReport = (data: Data<'getOrdersVatSalesReport'>, from: string, to: string) =>
  printTable({
    rows: vatRows(data),
    columns: [
      ['vat_amount', t('vat_amount')],
      ['price_without_vat', t('price_without_vat')],
      ['vat', t('vat')],
      ['price', t('total')],
    ],
    heading: heading(`${t('sales_report')} - ${t('vat')}`, from, to),
  })
