import { canceledProducts } from '../accounts'
import { done, numberOf, refuse, takes, type Call, type Routes } from '../calls'
import { dotyposPage, takeOver } from '../dotypos-products'
import type { Gym } from '../gyms'
import { openInstalment, payInstalment } from '../instalments'
import { file, find, named, page, remove } from '../lists'
import { handOver } from '../memberships'
import { newProduct, type Product } from '../products'
import { byVatRate, csv, isWithin, productSales, sumOf } from '../sales'
import { formerPeriod } from '../sales-figures'
import { readSheet } from '../sheets'
import { perGym } from '../state'
import { membershipProduct, productRecord, purchasePriceOf, purchasePrices } from '../stock'
import { chargeCard, checkMethod } from '../terminals'
import { cashRegisters, sell, totalOf } from '../till'

const PRODUCT =
  'name! type identification quantity price tax dotypos_unit sync_dotypos note products not_sellable_separately ' +
  'category stock_alarm purchase_price'
const FILTER = 'date_from date_to staff_id payment_methods categories products'
const RECEIPT =
  'dotypos_print products payment_method sale_date_time client_id dotypay_terminal_id ticket_id cash_register_id ' +
  'no_sale_evidence connect_type connect_id'

const typesOf: Record<string, Product['type'][]> = {
  all: ['goods', 'goods_no_stock', 'service', 'ingredient'],
  goods: ['goods', 'goods_no_stock'],
  services: ['service'],
  ingredients: ['ingredient'],
  goods_and_ingredients: ['goods', 'ingredient'],
}

const categoriesOf = (gym: Gym) => [...new Set(gym.products.flatMap(({ category }) => category ?? []))]

/** What is sold when somebody who isn't a client comes in. */
const attendanceProducts = perGym(() => ({ ids: [9, 10] }))

/** What was sold most often. */
function mostUsual({ orders, products }: Gym) {
  const counts = new Map<number, number>()
  for (const { id } of orders.flatMap(({ items }) => items)) counts.set(id, (counts.get(id) ?? 0) + 1)
  return products
    .filter(({ id }) => counts.has(id))
    .sort((a, b) => counts.get(b.id)! - counts.get(a.id)!)
    .slice(0, 8)
}

/** The fields of a product from the body of a request. */
function fieldsFrom({ body }: Call) {
  const { products, not_sellable_separately, ...fields } = body
  const price = Number(body.price)
  if (!typesOf.all!.includes(body.type)) refuse({ type: ['Choose a type.'] })
  if (Number.isNaN(price) || (body.price === '' && body.type !== 'ingredient'))
    refuse({ price: ['The price is required.'] })
  return {
    ...fields,
    name_formatted: body.name,
    price,
    tax: body.tax === null ? null : Number(body.tax),
    category: body.category || null,
    stock_alarm: body.stock_alarm && Number(body.stock_alarm),
    purchase_price: body.purchase_price && Number(body.purchase_price),
    mandatory_products: products,
    not_sellable_separately: Number(not_sellable_separately),
  }
}

/** The sheet's columns: name, category, price, VAT rate, barcode, stock. */
async function importProducts({ gym, body }: Call) {
  const rows = body.document instanceof File ? await readSheet(body.document) : undefined
  if (!rows?.length) return refuse({ document: ['This is no spreadsheet with products.'] })
  for (const [name = '', category, price, tax, identification, sum] of rows.filter(([title]) => title))
    gym.products.push(
      newProduct({
        name,
        category: category || null,
        price: Number(price) || 0,
        tax: Number(tax) || 0,
        identification: identification || null,
        sum: Number(sum) || 0,
      }),
    )
  return done(`${rows.length} products imported`)
}

const exported = ({ gym }: Call) =>
  gym.products.map(({ name, type, category, price, tax, identification, sum }) => ({
    name,
    type,
    category,
    price,
    tax,
    identification,
    sum,
  }))

// ---- Sales ----

function sellOnce({ service, gym, person, body }: Call) {
  if (!body.products.length) refuse({ products: ['Add an item.'] })
  const instalment = body.connect_type === 'membership_payment' ? openInstalment(gym, body.connect_id) : undefined
  if (!(body.ticket_id > 0)) checkMethod(gym, body.payment_method, totalOf(body.products))
  const order = sell(gym, person, {
    lines: body.products,
    paymentMethod: body.payment_method,
    clientId: body.client_id,
    registerId: body.cash_register_id,
    soldAt: body.sale_date_time,
    isHidden: Boolean(body.no_sale_evidence),
    isPrinted: Boolean(body.dotypos_print),
    ticketId: body.ticket_id > 0 ? body.ticket_id : null,
  })
  chargeCard(service, gym, order, body.dotypay_terminal_id)
  if (instalment) payInstalment(instalment, order)
  else if (body.client_id) handOver(gym, find(gym.clients, body.client_id), body.products)
  return { ...done('Sold'), order: { id: order.id } }
}

function sums(sales: ReturnType<typeof productSales>) {
  return [
    sumOf(sales.map(({ discounted_price_total }) => discounted_price_total)),
    sumOf(sales.map(({ profit }) => profit)),
  ]
}

function listSales({ gym, query, body }: Call) {
  const sales = productSales(gym, body)
  const [total, total_net] = sums(sales)
  const [total_previous_period, total_net_previous_period] = sums(productSales(gym, { ...body, ...formerPeriod(body) }))
  return {
    sales: page(sales, query.get('page'), body.per_page).data,
    categories: categoriesOf(gym),
    total_items: sales.length,
    ...(query.get('page') === '1' && { total, total_net, total_previous_period, total_net_previous_period }),
  }
}

const soldRows = ({ gym, body }: Call) =>
  productSales(gym, body).map(({ product, evided_by, sold_at, count, price, discount, payment_method, ...sale }) => ({
    sold_at,
    name: product.name,
    count,
    price,
    discount,
    total: sale.discounted_price_total,
    vat: sale.vat_amount,
    payment_method,
    recorded_by: evided_by.name,
  }))

export default {
  'GET api/v2/manager/products/list': ({ gym }) => ({
    products: [
      ...gym.products.filter((one) => !one.not_sellable_separately).map((one) => productRecord(gym, one)),
      ...gym.templates.filter(({ is_hidden }) => !is_hidden).map(membershipProduct),
    ],
    most_usual_products: mostUsual(gym).map((product) => productRecord(gym, product)),
    cash_registers: cashRegisters(gym).map(named),
  }),
  'POST api/v2/manager/products/:filter': takes('categories?', ({ gym, params, body }) => {
    const types = typesOf[params.filter!] ?? refuse({ filter: ['There is no such list.'] })
    const { categories = [] } = body ?? {}
    return {
      // The newest first.
      products: gym.products
        .filter(({ type, category }) => types.includes(type) && (!categories.length || categories.includes(category)))
        .map((product) => productRecord(gym, product))
        .reverse(),
      categories: categoriesOf(gym),
    }
  }),
  'GET api/v2/owner/warehouse/products/stats': ({ gym }) => ({
    total_stock_value: sumOf(gym.products.map((product) => Math.max(0, product.sum) * purchasePriceOf(gym, product))),
  }),

  'POST api/v2/owner/products': takes(PRODUCT, (call) => {
    call.gym.products.push(newProduct(fieldsFrom(call)))
    return done('Created')
  }),
  'PUT api/v2/owner/products/:id': takes(PRODUCT, (call) => {
    Object.assign(find(call.gym.products, call.params.id!), fieldsFrom(call))
    return done()
  }),
  'DELETE api/v2/owner/products/:id': ({ gym, params }) => {
    const { id } = find(gym.products, params.id!)
    if (gym.receipts.some(({ products }) => products.some((line) => line.id === id)))
      refuse({ id: ['This product is on an open account.'] })
    remove(gym.products, id)
    return done('Deleted')
  },
  'PUT api/v2/owner/products/:id/ingredients': takes('ingredients', ({ gym, params, body }) => {
    if (body.ingredients.some(({ unit_amount }: Call['body']) => !(numberOf(unit_amount) > 0)))
      refuse({ unit_amount: ['Tell how much of each ingredient goes in.'] })
    find(gym.products, params.id!).ingredients = body.ingredients
    return done()
  }),

  'GET api/v2/owner/products/:id/purchase-prices': ({ gym, params }) => ({
    purchase_prices: purchasePrices(gym)
      .filter(({ product_id }) => product_id === Number(params.id))
      .map(({ id, created_at, purchase_price }) => ({ id, created_at, purchase_price })),
  }),
  'PUT api/v2/owner/products/:id/purchase-prices/:price': takes('purchase_price', ({ gym, params, body }) => {
    const price = Number(body.purchase_price)
    if (body.purchase_price === '' || !(price >= 0)) refuse({ purchase_price: ['This is no price.'] })
    find(purchasePrices(gym), params.price!).purchase_price = price
    return done()
  }),

  'POST api/v2/owner/products/import': takes('document', importProducts),
  'POST api/v2/owner/warehouse/products/download': (call) => file('products.csv', csv(exported(call))),
  'POST api/v2/owner/warehouse/products/for-kavoro/download': (call) =>
    file('products for kavoro.csv', csv(exported(call).map((product) => ({ gym: call.gym.name, ...product })))),

  'POST api/v2/owner/products/dotypos/synchronize/prepare': takes('page', ({ gym, body }) =>
    dotyposPage(gym, body.page),
  ),
  'POST api/v2/owner/products/dotypos/synchronize': takes('products etag', ({ gym, body }) => {
    takeOver(gym, body.products, body.etag)
    return done('Synchronised')
  }),

  'GET api/v2/manager/warehouse/products/attendance': ({ gym }) => ({
    attendance_products: gym.products
      .filter(({ id }) => attendanceProducts(gym).ids.includes(id))
      .map((product) => productRecord(gym, product)),
  }),
  'PUT api/v2/owner/warehouse/products/attendance': takes('products', ({ gym, body }) => {
    attendanceProducts(gym).ids = body.products
    return done()
  }),

  'POST api/v2/manager/products/one-time-receipt': takes(RECEIPT, sellOnce),
  'POST api/v2/manager/warehouse/products/sales': takes(`${FILTER} no_sale_evidence per_page`, listSales),
  'POST api/v2/owner/warehouse/products/canceled': takes(
    'date_from date_to staff_id per_page',
    ({ gym, query, body }) => {
      const canceled = canceledProducts(gym).filter(
        ({ created_at, evided_by_id }) =>
          isWithin(created_at, body) && (!body.staff_id || evided_by_id === body.staff_id),
      )
      const { data, total } = page(canceled, query.get('page'), body.per_page)
      return { canceled_products: data, total_items: total }
    },
  ),
  'POST api/v2/owner/warehouse/products/sales/download': takes(FILTER, (call) => {
    // The real file has a sheet for each product. Here the rows of a product only stand together.
    const rows = soldRows(call).sort((a, b) => a.name.localeCompare(b.name))
    return file('product sales.csv', csv(rows))
  }),
  'POST api/v2/owner/stats/products/sales/one-list/download': takes(FILTER, (call) =>
    file('product sales in one list.csv', csv(soldRows(call))),
  ),
  'POST api/v2/owner/stats/products/sales/total-vat/download': takes(FILTER, (call) =>
    file(
      'product sales vat.csv',
      csv(byVatRate(soldRows(call).map(({ vat, total }) => ({ vat_amount: vat, price: total })))),
    ),
  ),
} satisfies Routes
