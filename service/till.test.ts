import { afterAll, beforeAll, expect, it } from 'vitest'
import { askAs } from '../tests/ask'
import type { Gym } from './gyms'
import { instalments } from './instalments'
import { createService, type Service } from './server'
import { cashRegisters, stockMovements } from './till'
import { isInGym } from './visits'

const SHAKE = 4
const WHEY = 16
const GLOVES = 13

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

it('a receipt card moves the stock by what is corrected, and back when it is deleted', async () => {
  const before = stockOf(GLOVES)
  const card = (count: number) => ({
    code: '',
    processed_by: 'Martin',
    supplier_id: 1,
    billing_date: null,
    invoice_id: null,
    note: null,
    products: [{ id: GLOVES, pivot: { count, purchase_price: '7.50' } }],
  })
  await send('POST owner/warehouse/receipt-cards', card(10))
  expect(stockOf(GLOVES)).toBe(before + 10)

  const search = { search: null, products: [GLOVES] }
  const { receipt_cards } = await send('POST owner/warehouse/receipt-cards/index?page=1&per_page=10', search)
  const { id } = receipt_cards[0]
  await send(`PUT owner/warehouse/receipt-cards/${id}`, card(8))
  expect(stockOf(GLOVES)).toBe(before + 8)
  await send(`DELETE owner/warehouse/receipt-cards/${id}`)
  expect(stockOf(GLOVES)).toBe(before)
})
