/*
 * Sells the same goods on screen and through the service, then compares the amounts that the sale
 * dialog, the payment, the receipt and the reports show. The service is started once for all
 * cases, and each case sells on a date of its own, so that the reports of that date hold this one
 * sale. The last test mounts two components to see which amounts of cash they name.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { createService, type Service } from '../../service/server'
import { aBeep } from '../../tests/aBeep'
import { askAs } from '../../tests/ask'
import BeepBill from '@/checkin/timeline/BeepBill.vue'
import { formatAmount } from '@/core/formats'
import { amountsOf } from '@/core/sums'
import { useRoot } from '@/store'
import type { SaleItem, Ticket } from '@/store/client-tickets'
import HandleArrearDialog from '@/tickets/HandleArrearDialog.vue'
import SaleTotal from './picker/SaleTotal.vue'
import { receiptOf } from './receipts/receipt'
import ReceiptPrintCardContent from './receipts/ReceiptPrintCardContent.vue'

let service: Service
let ask: ReturnType<typeof askAs>
beforeAll(async () => {
  service = await createService({ clientOrigin: location.origin })
  ask = askAs(service)
})
afterAll(() => service.close())

/** Products of the demo gym by their VAT rates. */
const products = { 0: 17, 10: 8, 20: 13 }
type Line = [price: number, count: number, discount?: number, vat?: keyof typeof products]
const bill = (...lines: Line[]) => lines

/**
 * Takes the first number with two decimals and throws if the text has none, so a missing amount
 * fails the test.
 */
const amountIn = (text: string) => /-?\d+\.\d\d/.exec(text)![0]
const sum = (amounts: (number | string)[]) => formatAmount(amounts.reduce<number>((all, one) => all + Number(one), 0))

/** What the reports of a day tell. */
async function reportsOf(date: string) {
  const period = { date_from: date, date_to: date }
  // The lists and reports of sales share this filter, so that different totals can't come from
  // different selections.
  const filter = { ...period, staff_id: null, payment_methods: [], no_sale_evidence: null }
  const [orders, items, vat, sales, stats] = await Promise.all([
    ask('POST manager/orders?page=1', { ...filter, only_unpaid_dotypay: 0, per_page: 10 }),
    ask('POST owner/orders/sales-report', { ...filter, only_unpaid_dotypay: 0 }),
    ask('POST owner/orders/sales-vat-report', { ...filter, only_unpaid_dotypay: 0 }),
    ask('POST manager/warehouse/products/sales?page=1', { ...filter, categories: [], products: [], per_page: 100 }),
    ask('POST owner/stats/employees', period),
  ])
  const sumOf = (rows: Record<string, number>[], key: string) => sum(rows.map((row) => row[key]!))
  return {
    withoutVat: [sumOf(vat.vat_values, 'price_without_vat'), sumOf(items.orders, 'price_without_vat')],
    totals: {
      'the list of sales': formatAmount(orders.total),
      'the report by products': formatAmount(items.total),
      'the lines of that report': sumOf(items.orders, 'price_discounted'),
      'the report by VAT rates': sumOf(vat.vat_values, 'price'),
      'the list of products': formatAmount(sales.total),
      'the lines of that list': sumOf(sales.sales, 'discounted_price_total'),
      'the figures of staff': sumOf(stats.stats_by_employees, 'total_product_sales'),
    },
  }
}

/**
 * Counted up before each sale: the first case sells on 2001-03-05, and no two cases share a day.
 */
let year = 2000
it.each<[what: string, lines: Line[], cash: string | null, line: string, total: string, withoutVat: string]>([
  ['half a cent', bill([1.5, 1, 15]), null, '1.28', '1.28', '1.07'],
  ['half a cent, three times', bill([1.5, 3, 15]), null, '3.83', '3.83', '3.19'],
  ['two halves on a bill', bill([1.5, 1, 15], [1.5, 1, 15]), null, '1.28', '2.55', '2.13'],
  ['45 lines', Array(45).fill([0.33, 1, 50]), null, '0.17', '7.43', '6.19'],
  ['a part of a piece', bill([1.99, 2.5, 10]), null, '4.48', '4.48', '3.73'],
  ['several VAT rates', bill([14.9, 1, 5], [0.6, 3, 0, 10], [0.15, 1, 0, 0]), null, '14.16', '16.11', '13.59'],
  ['a few cents', bill([0.1, 1], [0.1, 1, 1]), null, '0.10', '0.20', '0.17'],
  ['what costs nothing', bill([14.9, 2, 100]), null, '0.00', '0.00', '0.00'],
  ['a return', bill([1.5, -1, 15]), '2', '-1.28', '-1.28', '-1.07'],
  ['an exchange', bill([1.5, -1, 15], [3, 1]), null, '-1.27', '1.73', '1.44'],
  ['cash to five cents', bill([1.6, 1, 10]), '5', '1.44', '1.45', '1.21'],
  ['cash to ten cents', bill([1.5, 1, 15]), '1', '1.28', '1.30', '1.09'],
  ['cash to whole crowns', bill([45, 1, 10], [12, 1]), '0', '40.50', '53.00', '44.25'],
  ['a return to whole crowns', bill([45, -1, 10]), '0', '-40.50', '-41.00', '-34.25'],
])('dialog, receipt and reports show the same amounts for %s', async (_, sold, cash, line, total, withoutVat) => {
  const [gym] = service.gyms
  const payment_method = cash === null ? 'card_payment' : 'cash'
  // The service and the app each keep this setting. Both need the same one before the dialog is
  // mounted and the sale is sent, or they would round differently.
  gym!.settings.cash_register_round_decimals = useRoot().gymSettings.cash_register_round_decimals = cash ?? '5'
  const lines = sold.map(([price, count, discount = 0, vat = 20]) => ({
    id: products[vat],
    name: '',
    price,
    count,
    discount,
  }))
  const screen = mount(SaleTotal, {
    props: { lines: lines as SaleItem[], loading: false, paymentMethod: payment_method },
  })

  const date = `${++year}-03-05` // nothing else was sold then
  const { order } = await ask('POST manager/products/one-time-receipt', {
    ...{ products: lines, payment_method, sale_date_time: `${date} 12:00:00`, dotypay_terminal_id: 1 },
    ...{ dotypos_print: false, client_id: null, ticket_id: -1, cash_register_id: null, no_sale_evidence: 0 },
    ...{ connect_type: 'client', connect_id: null },
  })
  const reports = await reportsOf(date)
  const { data } = await ask('POST manager/receipts/order/sale', { id: order.id, type: 'order' })
  const paper = mount(ReceiptPrintCardContent, { props: { gym: gym as never, editedItem: receiptOf('order', data) } })
  // The last cells of the rows have to add up to the total. Two lines of 1.275 make 2.55, so after
  // 1.28 the second one has to be printed as 1.27.
  const printed = paper.findAll('td:last-child').map((cell) => amountIn(cell.text()))
  // A card payment comes with the receipt's data. For cash the register's movement is found by
  // identity, which expects the new order at the start of `gym.orders`.
  const taken = data.dotypay_payment ?? gym!.cashMovements.find(({ movable }) => movable === gym!.orders[0])

  const shown = {
    'the screen': amountIn(screen.text()),
    'the terminal or the register': formatAmount(taken?.amount),
    'the receipt': amountIn(paper.get('.receipt-total').text()),
    'its lines': sum(printed),
    ...reports.totals,
  }
  // Expects the total under every key, so a failure names the place that shows something else.
  expect(shown).toEqual(Object.fromEntries(Object.keys(shown).map((who) => [who, total])))
  expect([formatAmount(amountsOf(lines)[0]), printed[0]]).toEqual([line, line])
  expect(reports.withoutVat).toEqual([withoutVat, withoutVat])
})

const leaves = (flags: string[]) => ({
  beep: aBeep({ inout: 'out', flags, products: [{ name: 'Banana', price: 2.44, count: 1 }] }),
})
it.each([
  ['a debt', HandleArrearDialog, { modelValue: true, ticket: { credit: -2.44 } as Ticket }, ['2.00']],
  ['the bill at a check-out', BeepBill, leaves(['products']), ['2.44', '2.44', '2.00']],
  ['a bill that a membership has paid', BeepBill, leaves([]), ['2.44', '2.44']],
])('shows how much cash the register gets for %s', async (_, component, props, amounts) => {
  // With the setting '0' cash is rounded to whole units, so 2.44 becomes 2.00.
  useRoot().gymSettings = { cash_register_round_decimals: '0' }
  mount(component as typeof BeepBill, { props: props as never, attachTo: document.body })
  await flushPromises()
  // Reads the amounts of the whole page in their order, so one too many fails as well as a missing
  // one.
  expect(document.body.textContent!.match(/\d+\.\d\d/g)).toEqual(amounts)
})
