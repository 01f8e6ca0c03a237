import { afterAll, beforeAll, expect, it } from 'vitest'
import { askAs } from '../tests/ask'
import { canceledProducts, clientReceipt, openReceipt } from './accounts'
import type { Gym } from './gyms'
import { instalments } from './instalments'
import { counted } from './memberships'
import { newProduct } from './products'
import { createService, type Service } from './server'
import { cashRegisters, membershipSales, stockMovements } from './till'
import { day } from './time'
import { isInGym, isValid } from './visits'

const SHAKE = 4
const WHEY = 16
const GLOVES = 13
/** A membership of ten entries. */
const PASS = 4

let service: Service
let send: ReturnType<typeof askAs>
let gym: Gym

beforeAll(async () => {
  service = await createService({ clientOrigin: location.origin })
  gym = service.gyms[0]!
  send = askAs(service)
})
afterAll(() => service.close())

const stockOf = (id: number) => gym.products.find((product) => product.id === id)!.sum
const cashIn = (register: number | null) =>
  gym.cashMovements.find(({ cash_register_id }) => cash_register_id === register)?.final_state ?? 0
const line = (id: number, count: number | string = 1) => ({
  id,
  name: `Product ${id}`,
  price: '10',
  count,
  discount: 10,
})

const sale = (known: object) => ({
  dotypos_print: false,
  products: [line(GLOVES, 2)],
  payment_method: 'cash',
  sale_date_time: null,
  client_id: null,
  dotypay_terminal_id: null,
  ticket_id: -1,
  cash_register_id: null,
  no_sale_evidence: 0,
  connect_type: null,
  connect_id: null,
  ...known,
})
const sell = (known: object = {}) => send('POST manager/products/one-time-receipt', sale(known))

it.each([
  ['with its goods', 1, 0],
  ['without its goods', 0, -2],
])('a sale moves stock and cash, and is taken back %s', async (_, reverse_stock_status, left) => {
  const before = { stock: stockOf(GLOVES), cash: cashIn(null) }
  const { order } = await sell()
  expect(stockOf(GLOVES)).toBe(before.stock - 2)
  expect(cashIn(null)).toBeCloseTo(before.cash + 18)

  await send(`POST owner/orders/${order.id}/delete`, { reverse_stock_status })
  expect(stockOf(GLOVES)).toBe(before.stock + left)
  expect(cashIn(null)).toBeCloseTo(before.cash)
})

it('a composed product takes its ingredients', async () => {
  const before = stockOf(WHEY)
  await sell({ products: [line(SHAKE, '2')] })
  expect(stockOf(WHEY)).toBeCloseTo(before - 0.06)
  expect(stockMovements(gym)[0]).toMatchObject({ product_id: WHEY, type: 'stock_deduct' })
})

it('a membership pays with its credit, not with cash', async () => {
  const ticket = gym.clients
    .flatMap(({ tickets }) => tickets)
    .find(({ type, credit }) => type === 'credit' && credit > 20)!
  const before = { credit: ticket.credit, cash: cashIn(null) }
  const { order } = await sell({ client_id: ticket.client_id, ticket_id: ticket.id })
  expect(ticket.credit).toBeCloseTo(before.credit - 18)
  expect(cashIn(null)).toBe(before.cash)
  expect(gym.orders.find(({ id }) => id === order.id)?.payment_method).toBe('credit_transaction')
})

it.each([
  ['a Dotypay terminal', 0, 'dotypay_payment'],
  ['a Wordline terminal', 1, 'wordline_payment'],
] as const)('%s is asked only for amounts above zero', async (_, account, payment) => {
  const work = (index: number) =>
    send('POST user/accounts/switch', { account_id: service.people[0]!.accounts[index]!.id })
  await work(account)
  const { orders } = service.gyms[account]!
  const pays = (count: number, discount = 0) =>
    sell({ products: [{ ...line(GLOVES, count), discount }], payment_method: 'card_payment', dotypay_terminal_id: 1 })
  await pays(1)
  expect(orders[0]![payment]).toMatchObject({ amount: 10, status: 'created' })
  await pays(1, 100)
  expect(orders[0]).toMatchObject({ total_price_discounted: 0, [payment]: null })
  const count = orders.length
  expect((await pays(-1)).errors.payment_method[0]).toContain('negative total')
  expect(orders).toHaveLength(count)
  await work(0)
})

it('a closed cash register refuses cash, and nothing is sold', async () => {
  const before = { stock: stockOf(GLOVES), orders: gym.orders.length }
  const closed = cashRegisters(gym).find(({ is_closed }) => is_closed)!.id
  expect(await sell({ cash_register_id: closed })).toMatchObject({ status: 422, error_code: 3001 })
  expect({ stock: stockOf(GLOVES), orders: gym.orders.length }).toEqual(before)
})

it('an open account takes over what a visit has, and becomes a sale', async () => {
  const client = gym.clients.find((one) => isInGym(one) && !one.beeps[0]!.products.length)!
  const visit = { products: [line(GLOVES)], productsFromCredit: -1, paymentMethod: 'cash' }
  expect((await send(`POST manager/clients/${client.id}/products`, visit)).status).toBe(200)

  await send('POST manager/receipts', { client_id: client.id })
  expect((await send(`POST manager/clients/${client.id}/products`, visit)).status).toBe(423)

  const receipt = gym.receipts.find(({ holder_id }) => holder_id === client.id)!
  const { order } = await send(`DELETE manager/receipts/${receipt.id}?type=receipt&payment_method=voucher`)
  expect(gym.receipts).not.toContain(receipt)
  expect(gym.orders.find(({ id }) => id === order.id)).toMatchObject({
    connectable_id: client.id,
    payment_method: 'voucher',
    total_price_discounted: 9,
    items: [{ id: GLOVES, pivot: { quantity: 1 } }],
  })
})

it('only what was taken off an account counts as cancelled, also of a product that stands there at two prices', async () => {
  const client = gym.clients.find((one) => isInGym(one) && !one.beeps[0]!.products.length)!
  const change = (products: object[]) =>
    send(`POST manager/clients/${client.id}/products`, { products, productsFromCredit: -1, paymentMethod: 'cash' })
  const cheap = { ...line(GLOVES, 2), price: '4' }
  const before = canceledProducts(gym).length
  await change([line(GLOVES, 3), cheap])
  await change([{ ...line(GLOVES, 3), discount: 20 }, cheap])
  await change([
    { ...line(GLOVES, 3), discount: 20 },
    { ...cheap, count: 1 },
  ])
  const cancelled = canceledProducts(gym).slice(0, -before || undefined)
  expect(cancelled).toEqual([expect.objectContaining({ price: 4, quantity: 1 })])
})

it('an open account remembers whose credit pays, as long as the client has that membership', async () => {
  const client = gym.clients.find(({ tickets }) => tickets.some(({ type }) => type === 'credit'))!
  const ticket = client.tickets.find(({ type }) => type === 'credit')!
  Object.assign(client.beeps[0]!, { inout: 'in', products: [line(GLOVES)], ticket_id: ticket.id })
  const receipt = openReceipt(gym, 'client', client.id)
  const method = async () => (await send(`GET manager/receipts/${receipt.id}`)).payment_method
  expect(await method()).toBe('credit_transaction')
  client.tickets = client.tickets.filter((one) => one !== ticket)
  expect(await method()).not.toBe('credit_transaction')
})

it('a client has a membership as soon as it is on a bill, and no longer once it is taken off', async () => {
  const client = gym.clients.find(
    (one) => isInGym(one) && !one.beeps[0]!.products.length && !clientReceipt(gym, one.id),
  )!
  const passes = (count: number) => ({ ...line(-PASS, count), type: 'ticket' })
  const visit = (...products: object[]) =>
    send(`POST manager/clients/${client.id}/products`, { products, productsFromCredit: -1, paymentMethod: 'cash' })
  const own = client.tickets.length
  const entries = () => client.tickets.slice(own).map((ticket) => counted(ticket).credit)

  await visit(passes(2), line(GLOVES))
  expect(entries()).toEqual([10, 10])
  await visit(passes(1), line(GLOVES))
  expect(entries()).toEqual([10])

  const renewal = { ...charging, ticket: PASS, charge_modifier_months: null, sale_evidence_type: 'add_to_receipt' }
  await send(`POST manager/clients/${client.id}/tickets/${client.tickets.at(-1)!.id}/charge`, renewal)
  expect(entries()).toEqual([20])
  await visit(passes(1))
  expect(entries()).toEqual([10])
  await visit()
  expect(entries()).toEqual([])

  await sell({ client_id: client.id, products: [passes(1)] })
  expect(entries()).toEqual([10])
})

it('offers credit for products unless its template forbids it, and chooses it if the gym wants so', async () => {
  const client = gym.clients.find(({ tickets }) => tickets.some((one) => one.type === 'credit' && isValid(one)))!
  const ticket = client.tickets.find((one) => one.type === 'credit' && isValid(one))!
  const template = gym.templates.find(({ id }) => id === ticket.base_ticket_id)!
  client.beeps = []
  const choice = async () => {
    const { creditTickets, productsFromCredit } = await send(`GET manager/clients/${client.id}/products/list`)
    return [creditTickets.map(({ id }: { id: number }) => id), productsFromCredit]
  }
  expect(await choice()).toEqual([[ticket.id], null])
  gym.settings.auto_select_credit_ticket_on_purchase = 1
  expect(await choice()).toEqual([[ticket.id], ticket.id])
  template.restrictions = ['block_items_sale']
  expect(await choice()).toEqual([[], null])
  template.restrictions = null
  gym.settings.auto_select_credit_ticket_on_purchase = 0
})

it('takes no credit of a deleted membership, and keeps what that has paid', async () => {
  const client = gym.clients.find(({ tickets }) =>
    tickets.some(({ type, credit }) => type === 'credit' && credit > 20),
  )!
  const pays = { client_id: client.id, ticket_id: client.tickets.find(({ type }) => type === 'credit')!.id }
  const { order } = await sell(pays)
  client.tickets = client.tickets.filter(({ id }) => id !== pays.ticket_id)
  const before = { stock: stockOf(GLOVES), orders: [...gym.orders] }
  expect((await send(`POST owner/orders/${order.id}/delete`, { reverse_stock_status: 1 })).status).toBe(422)
  expect((await sell(pays)).status).toBe(422)
  expect({ stock: stockOf(GLOVES), orders: gym.orders }).toEqual(before)
})

it('asks the terminal for the card also at a check-out, and when somebody settles what is owed', async () => {
  gym.settings.manual_handle_non_ticket_receipts = 0
  const client = gym.clients.find((one) => isInGym(one) && one.tickets.length)!
  const visit = { products: [line(GLOVES)], productsFromCredit: -1, paymentMethod: 'card_payment' }
  await send(`POST manager/clients/${client.id}/products`, visit)
  await send(`GET manager/beep/manual/${client.id}`)
  expect(gym.orders[0]!.dotypay_payment).toMatchObject({ amount: 9, status: 'created' })

  const [ticket] = client.tickets
  ticket!.credit = -4.5
  const path = `POST manager/clients/${client.id}/tickets/${ticket!.id}/handle-arrear`
  await send(path, { payment_method: 'card_payment' })
  expect(membershipSales(gym)[0]!.dotypay_payment).toMatchObject({ amount: 4.5, status: 'created' })
})

it('a hidden sale leaves the stock as it is', async () => {
  const before = stockOf(GLOVES)
  const { order } = await sell({ no_sale_evidence: 1 })
  expect(stockOf(GLOVES)).toBe(before)
  await send(`POST owner/orders/${order.id}/change-no-sale-evidence`, { no_sale_evidence: 0 })
  expect(stockOf(GLOVES)).toBe(before - 2)
  await send(`POST owner/orders/${order.id}/delete`, { reverse_stock_status: 1 })
  expect(stockOf(GLOVES)).toBe(before)
})

it('a sale pays an instalment once, until it is deleted', async () => {
  const { id, client_id } = instalments(gym).find(({ paid_at }) => !paid_at)!
  const status = () => instalments(gym).find((one) => one.id === id)!.status
  const pays = { client_id, connect_type: 'membership_payment', connect_id: id }
  const { order } = await sell(pays)
  expect(status()).toBe('paid')
  expect((await sell(pays)).status).toBe(422)
  await send(`POST owner/orders/${order.id}/delete`, { reverse_stock_status: 1 })
  expect(status()).toBe('created')
})

it('a stocktaking sets the stock of what was counted', async () => {
  const others = stockOf(1)
  const { id } = (await send('POST owner/stocktaking')).stocktaking
  await send(`PUT owner/stocktaking/${id}/upsert-product`, { product_id: GLOVES, final_state: '3,5' })
  await send(`POST owner/stocktaking/${id}/finish`)
  expect([stockOf(GLOVES), stockOf(1)]).toEqual([3.5, others])
})

it('a stocktaking is finished without a product that was deleted since, and leaves ingredients alone', async () => {
  const [deleted, shaker] = ['Deleted', 'Shaker with whey'].map((name) => newProduct({ name }))
  shaker!.ingredients = [{ product_id: shaker!.id, ingredient_product_id: WHEY, unit_amount: 0.03 }]
  gym.products.push(deleted!, shaker!)
  const whey = stockOf(WHEY)
  const { id } = (await send('POST owner/stocktaking')).stocktaking
  for (const product of [deleted!, shaker!])
    await send(`PUT owner/stocktaking/${id}/upsert-product`, { product_id: product.id, final_state: '5' })
  await send(`DELETE owner/products/${deleted!.id}`)
  expect((await send(`POST owner/stocktaking/${id}/finish`)).status).toBe(200)
  expect([stockOf(shaker!.id), stockOf(WHEY)]).toEqual([5, whey])
})

it('a receipt card moves the stock by what is corrected, and back when it is deleted', async () => {
  const before = stockOf(GLOVES)
  const card = (count: number, id = GLOVES) => ({
    code: '',
    processed_by: 'Martin',
    supplier_id: 1,
    billing_date: null,
    invoice_id: null,
    note: null,
    products: [{ id, name: 'Gloves', pivot: { count, purchase_price: '7.50' } }],
  })
  expect((await send('POST owner/warehouse/receipt-cards', card(10, 0))).status).toBe(422)
  await send('POST owner/warehouse/receipt-cards', card(10))
  expect(stockOf(GLOVES)).toBe(before + 10)

  const search = { search: null, products: [GLOVES] }
  const { receipt_cards } = await send('POST owner/warehouse/receipt-cards/index?page=1&per_page=10', search)
  const { id } = receipt_cards[0]
  // Staff have set the purchase price to 0, so that it doesn't count.
  const prices = async () => (await send(`GET owner/products/${GLOVES}/purchase-prices`)).purchase_prices
  const [price] = await prices()
  await send(`PUT owner/products/${GLOVES}/purchase-prices/${price.id}`, { purchase_price: 0 })
  await send(`PUT owner/warehouse/receipt-cards/${id}`, card(8))
  expect(stockOf(GLOVES)).toBe(before + 8)
  expect((await prices())[0]).toEqual({ ...price, purchase_price: 0 })
  await send(`DELETE owner/warehouse/receipt-cards/${id}`)
  expect(stockOf(GLOVES)).toBe(before)
})

const ANNUAL = 1
const MONTHLY = 2
const charging = {
  activates_at: null,
  charge_print: false,
  payment_method: 'cash',
  dotypay_terminal_id: null,
  price: null,
  discount_percent: 0,
  sale_evidence_type: null,
}
/** The figures that have to agree: the sales of memberships and of bills, with their VAT, and the cash. */
async function books() {
  const filter = { date_from: day(), date_to: day(), staff_id: null, payment_methods: [] }
  const memberships = await send('POST manager/tickets/sales?page=1', { ...filter, per_page: 100 })
  const bills = await send('POST manager/orders?page=1', { ...filter, only_unpaid_dotypay: false, per_page: 100 })
  return { memberships: memberships.total as number, bills: bills.total as number, cash: cashIn(null) }
}
const changesOf = async (act: () => Promise<unknown>) => {
  const before = await books()
  await act()
  const after = await books()
  const change = (key: keyof typeof after) => Math.round(100 * (after[key] - before[key])) / 100
  return [change('memberships'), change('bills'), change('cash')]
}

it.each([
  ['monthly', 12, [...Array(11).fill(29.08), 29.12]],
  ['monthly', 3, [29.08, 29.08, 29.09]],
  ['quarterly', 12, [87.25, 87.25, 87.25, 87.25]],
  ['quarterly', 4, [87.25, 29.08]],
] as const)(
  'shares out %s what %i months cost, from the day of the sale on',
  async (interval_type, months, amounts) => {
    const client = gym.clients.find(({ tickets }) => !tickets.length)!
    Object.assign(gym.templates.find(({ id }) => id === ANNUAL)!.membership!, { interval_type })
    const body = { ...charging, ticket: ANNUAL, charge_modifier_months: months }
    const owed = () => instalments(gym).filter(({ client_id }) => client_id === client.id)
    await send(`GET manager/clients/${client.id}/tickets/auto-renew`) // as the client's page does
    const add = () => send(`POST manager/clients/${client.id}/tickets/add`, { ...body, charge_empty_ticket: 0 })
    expect(await changesOf(add)).toEqual([0, 0, 0])
    expect(owed().map(({ amount }) => amount)).toEqual(amounts)
    expect(owed()[0]!.payment_at).toBe(day())

    const path = `manager/clients/${client.id}/tickets/${client.tickets[0]!.id}`
    expect(await changesOf(() => send(`POST ${path}/charge`, body))).toEqual([0, 0, 0])
    expect(owed().map(({ amount }) => amount)).toEqual([...amounts, ...amounts])
    expect(owed()[amounts.length]!.payment_at).toBe(day())

    await send(`POST ${path}/destroy`, { reverse_sale: false, payment_method: 'cash' })
    expect(owed()).toEqual([])
  },
)

it.each([
  ['at the desk', null, [35.1, 0, 35.1], [-35.1, 0, -35.1]],
  ['with an account', 'add_to_receipt', [0, 35.1, 35.1], [0, -35.1, -35.1]],
])('gives back what was paid for a membership %s, with its VAT', async (_, sale_evidence_type, paid, refunded) => {
  const client = gym.clients.find((one) => !one.tickets.length && !isInGym(one))!
  const path = `manager/clients/${client.id}/tickets`
  const body = { ...charging, ticket: MONTHLY, discount_percent: 10, charge_modifier_months: null, sale_evidence_type }
  const sellIt = async () => {
    await send(`POST ${path}/add`, { ...body, charge_empty_ticket: 0 })
    if (sale_evidence_type) await send(`DELETE manager/receipts/${client.id}?type=client&payment_method=cash`)
  }
  const deleteIt = () =>
    send(`POST ${path}/${client.tickets[0]!.id}/destroy`, { reverse_sale: true, payment_method: 'cash' })

  expect(await changesOf(sellIt)).toEqual(paid)
  expect(await changesOf(deleteIt)).toEqual(refunded)
  const latest = sale_evidence_type ? gym.orders[0]!.items[0]!.pivot : membershipSales(gym)[0]
  expect(latest).toMatchObject({ quantity: -1, price: 39, vat_amount: 20 })
})

it.each(['no_sale_evidence', 'add_to_receipt'])('gives nothing back that nobody has paid: %s', async (evidence) => {
  const client = gym.clients.find((one) => !one.tickets.length && !isInGym(one))!
  const path = `manager/clients/${client.id}/tickets`
  const body = { ...charging, ticket: MONTHLY, charge_modifier_months: null, charge_empty_ticket: 0 }
  const payment = { reverse_sale: true, payment_method: 'cash' }
  // An earlier one was paid, and has ended.
  await send(`POST ${path}/add`, body)
  await send(`POST ${path}/${client.tickets[0]!.id}/destroy`, { ...payment, reverse_sale: false })

  await send(`POST ${path}/add`, { ...body, sale_evidence_type: evidence })
  expect(await changesOf(() => send(`POST ${path}/${client.tickets[0]!.id}/destroy`, payment))).toEqual([0, 0, 0])
  expect(gym.receipts.find(({ holder_id }) => holder_id === client.id)?.products ?? []).toEqual([])
})
