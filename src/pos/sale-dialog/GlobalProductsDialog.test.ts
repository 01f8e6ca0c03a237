import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { currentAlert } from '@/core/alerts'
import { useSession } from '@/core/session'
import { bus, type Events } from '@/platform/bus'
import { errorsOf } from '@/platform/http'
import { useRoot } from '@/store'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import { useDotypay, type DotypayTerminal } from '@/store/dotypay'
import { useProducts, type Product } from '@/store/products'
import type { User } from '@/store/users'
import { fakeService, type Reply, type Request } from '../../../tests/fakeService'
import GlobalProductsDialog from './GlobalProductsDialog.vue'

const product = (id: number, price: number) =>
  ({
    id,
    name: `#${id}`,
    name_formatted: `#${id}`,
    price,
    type: 'goods',
    mandatory_products: [],
    sum: 9,
  }) as unknown as Product
const line = (id: number) => ({ ...product(id, 4), discount: 0, count: 1 })

const SELL = 'POST api/v2/manager/products/one-time-receipt'
const CLIENT = 'api/v2/manager/clients/5'
const RECEIPT = 'api/v2/manager/receipts'
const nobody = { data: { client_discounts: [], global_discounts: [] } }
const visit = {
  creditTickets: [{ id: 8, name: 'Bar credit', credit: 3 }],
  selected: [line(1)],
  productsFromCredit: null,
  paymentMethod: 'voucher',
  most_usual_products: [],
}
const products = [product(1, 2), product(2, 3)]
const offer = (products: Product[]) => ({
  data: { products, most_usual_products: products, cash_registers: [{ id: 9, name: 'Bar' }] },
})
const answers: Record<string, Reply> = {
  'GET api/v2/manager/products/list': offer(products),
  [`GET ${CLIENT}/discounts/product`]: nobody,
  [`GET ${CLIENT}/products/list`]: { data: visit },
  [`GET ${CLIENT}/tickets/list`]: { data: { tickets: [] } },
  [`POST ${CLIENT}/products`]: {},
  [`GET ${RECEIPT}`]: { data: { receipts: [{ id: 5, receipt: { id: 77 } }] } },
  [`GET ${RECEIPT}/77`]: { data: { selected: [line(2)], payment_method: 'card_payment' } },
  [`PUT ${RECEIPT}/5`]: {},
  [`PUT ${RECEIPT}/77`]: {},
  [SELL]: { data: { order: { id: 1 } } },
}

const page = new DOMWrapper(document.body)
/** The requests that change something. */
const made = (sent: Request[]) => sent.filter(({ call }) => !call.startsWith('GET'))
const button = (name: string) => page.findAll('button').find((one) => one.text() === name)
const isOpen = () => page.find('.v-dialog.v-overlay--active').exists()
const told: (keyof Events)[] = []

function setUp(changes: Parameters<typeof fakeService>[0] = {}) {
  const sent = fakeService({ ...answers, ...changes })
  mount(GlobalProductsDialog, { attachTo: document.body, global: { stubs: ['router-link'] } })
  return sent
}
async function open(...payload: Events['showGlobalProducts']) {
  bus.emit('showGlobalProducts', payload)
  await flushPromises()
}
async function press(name: string) {
  await button(name)!.trigger('click')
  await flushPromises()
}
async function choose(label: string, option: string) {
  const field = page.findAll('.v-select').find((one) => one.text().includes(label))!
  await field.get('.v-field').trigger('mousedown')
  await flushPromises()
  await page
    .findAll('[role=option], .v-select__content .v-list-item')
    .find((one) => one.text() === option)!
    .trigger('click')
  await flushPromises()
}

beforeEach(() => {
  Object.assign(useRoot(), { myGym: { currency: 'EUR' }, gymSettings: { show_cash_return_helper: 1 } })
  Object.assign(useProducts(), {
    globalProducts: products,
    mostUsualProducts: products,
    lastSynchronizedProducts: 'today',
  })
  told.length = 0
  bus.on('*', (event) => void told.push(event))
})

it('sells once, opens the drawer for cash, and starts the next sale empty', async () => {
  const sent = setUp()
  await open(null)
  expect(button('Save')!.attributes('disabled')).toBeDefined()
  await page.get('.product-chip').trigger('click')
  await press('Save')
  expect(made(sent).map(({ call }) => call)).toEqual([SELL])
  expect(sent.at(-1)!.body).toMatchObject({
    products: [{ id: 1, count: 1 }],
    ...{ payment_method: 'cash', client_id: null, ticket_id: -1, sale_date_time: null, connect_type: 'client' },
  })
  expect(told.slice(1)).toEqual(['openConnectedCashDrawer', 'initItems', 'notifyItemCreated'])
  await open(null)
  expect(page.findAll('.sale-line')).toHaveLength(0)
})

it('takes the refusals of a sale away once it is made', async () => {
  const refusals = [409, 422].map((status) => ({ status, data: { message: `Refused with ${status}` } }))
  setUp({ [SELL]: () => refusals.pop() ?? answers[SELL]! })
  const overcome: unknown[] = []
  bus.on('overcome', (error) => overcome.push(errorsOf(error)))
  await open(null)
  await page.get('.product-chip').trigger('click')
  for (let count = 0; count < 3; count++) await press('Save')
  expect(isOpen()).toBe(false)
  expect(overcome).toEqual([[['Refused with 422']], [['Refused with 409']]])
})

it('finishes a sale before the one that another device asks for meanwhile', async () => {
  const sent = setUp()
  await open(null)
  await page.get('.product-chip').trigger('click')
  await open(null, 5, 'Eva')
  expect(page.text()).not.toContain('Eva')
  await press('Save')
  expect(sent.at(-1)!.body).toMatchObject({ products: [{ id: 1 }], client_id: null })
  expect(page.text()).toContain('Eva')
  expect(page.findAll('.v-overlay--active .sale-line')).toHaveLength(0)
})

it.each<[type: string, id: number, connectType: string, call: string, body: object]>([
  ['beep', 5, 'client', `POST ${CLIENT}/products`, { products: [{ id: 1 }], paymentMethod: 'voucher' }],
  ['receipt', 5, 'client', `PUT ${RECEIPT}/5`, { products: [{ id: 2 }], payment_method: 'card_payment' }],
  ['receipt_locker', 77, 'receipt', `PUT ${RECEIPT}/77`, { products: [{ id: 2 }], connect_type: 'receipt' }],
  ['client', 5, 'client', SELL, { products: [], payment_method: 'voucher', client_id: 5 }],
])('sends a bill of the type "%s" to its own address', async (type, id, connectType, call, body) => {
  const sent = setUp()
  await open(type, id, 'Eva', connectType)
  await press('Save')
  expect(sent.at(-1)).toMatchObject({ call, body })
  expect(told).toContain(type === 'beep' ? 'notifyItemEdited' : 'notifyItemCreated')
})

it('lets staff choose the cash register beside the button, and keeps it for the next sale', async () => {
  const sent = setUp()
  useCashRegisterMovements().globalCashRegisters = [
    { id: null, name: 'Reception' },
    { id: 9, name: 'Bar' },
  ]
  const register = () => page.get('.v-card-actions .v-select')
  await open('client', 5, 'Eva')
  await choose('Transaction type', 'Cash')
  await choose('Reception', 'Bar')
  await page.get('.product-chip').trigger('click')
  await press('Save')
  expect(sent.at(-1)!.body).toMatchObject({ cash_register_id: 9 })
  await open(null)
  expect(register().text()).toContain('Bar')
})

it('lets a membership pay without drawer and change, and warns when its credit is too small', async () => {
  const sent = setUp()
  useDotypay().terminals = [{ id: 3, poi_id: 'Bar', default_terminal: 1 }]
  await open('client', 5, 'Eva')
  await page.findAll('.product-chip')[1]!.trigger('click')
  await choose('Subtract the credit', 'Bar credit')
  expect(page.text()).not.toContain('Transaction type')
  expect(page.find('.cash-panel').exists()).toBe(false)
  expect(page.text()).not.toContain('does not have enough credit')
  await page.findAll('.product-chip')[1]!.trigger('click')
  expect(page.text()).toContain('does not have enough credit')
  await press('Save')
  expect(sent.at(-1)!.body).toMatchObject({ ticket_id: 8, payment_method: 'cash', dotypay_terminal_id: null })
  expect(told).not.toContain('openConnectedCashDrawer')
})

it.each<[what: string, answer: Reply]>([
  ['whose credit nobody can tell', { status: 503 }],
  ['that was deleted meanwhile', { data: { ...visit, creditTickets: [] } }],
])('sells nothing from a membership %s', async (_, answer) => {
  setUp()
  await open('client', 5, 'Eva')
  await page.get('.product-chip').trigger('click')
  await choose('Subtract the credit', 'Bar credit')
  const sent = fakeService({ ...answers, [`GET ${CLIENT}/products/list`]: answer })
  await press('Save')
  expect(made(sent)).toEqual([])
  expect(isOpen()).toBe(true)
})

it("asks how a card's account is paid right after it was saved, but not when saving was refused", async () => {
  setUp({ [`PUT ${RECEIPT}/77`]: { status: 422 } })
  await open('receipt_special_card', 77, 'Guest', 'receipt')
  await press('Save and close the bill')
  expect(page.text()).not.toContain('close the account of Guest')
  fakeService(answers)
  await press('Save and close the bill')
  expect(page.text()).toContain('close the account of Guest?')
})

it('opens the next sale only once the bill before it is paid, or its payment is cancelled', async () => {
  setUp()
  await open('receipt_special_card', 77, 'First guest', 'receipt')
  await open('receipt_special_card', 77, 'Second guest', 'receipt')
  await press('Save and close the bill')
  expect(page.text()).toContain('close the account of First guest?')
  expect(page.text()).not.toContain('Second guest')
  const cancels = page.findAll('button').filter((one) => one.text() === 'Cancel')
  await cancels.at(-1)!.trigger('click')
  await flushPromises()
  expect(page.text()).toContain('Second guest')
})

it('saves nothing before the account has loaded, and says so and closes when that fails', async () => {
  setUp({ [`GET ${RECEIPT}/77`]: { status: 404 } })
  bus.emit('showGlobalProducts', ['receipt', 5, 'Eva'])
  await nextTick()
  expect(button('Save')!.attributes('disabled')).toBeDefined()
  await flushPromises()
  expect(told).toContain('notifyActionError')
  expect(isOpen()).toBe(false)
})

it('shows the open account to which the items of a visit have moved meanwhile', async () => {
  setUp({ [`POST ${CLIENT}/products`]: { status: 423 } })
  await open('beep', 5, 'Eva')
  await press('Save')
  expect(page.findAll('.sale-line')[0]!.text()).toContain('#1')
  currentAlert.value!.answer(true)
  await flushPromises()
  expect(page.findAll('.sale-line').at(-1)!.text()).toContain('#2')
})

it.each([
  ['the open account of a client whose visit was moved there', true, `PUT ${RECEIPT}/5`, [1, 2]],
  ['a one-time bill for a client who has left', false, SELL, [1]],
])('what was typed for a visit can go on %s', async (_, isMoved, call, ids) => {
  const receipts = isMoved ? [{ id: 5, receipt: { id: 77 } }] : []
  const sent = setUp({
    [`GET ${CLIENT}/products/list`]: { data: { ...visit, selected: [] } },
    [`GET ${RECEIPT}`]: { data: { receipts } },
    [`POST ${CLIENT}/products`]: { status: 423 },
  })
  await open('beep', 5, 'Eva')
  await page.get('.product-chip').trigger('click')
  await press('Save')
  currentAlert.value!.answer(true)
  await flushPromises()
  await press('Save')
  expect(made(sent).at(-1)).toMatchObject({ call, body: { products: ids.map((id) => ({ id, count: 1 })) } })
  expect(isOpen()).toBe(false)
})

it.each([
  ['client', 'receipt', 5, 'client', `PUT ${RECEIPT}/5`, 5],
  ['locker', 'receipt_locker', 77, 'receipt', `GET ${RECEIPT}/77`, null],
])('what was typed for the account of a %s that a colleague has closed can be sold at once', async (...row) => {
  const [, type, id, connectType, call, client_id] = row
  setUp()
  await open(type, id, 'Eva', connectType)
  await page.get('.product-chip').trigger('click')
  const sent = fakeService({ ...answers, [call]: { status: 404 } })
  await press('Save')
  currentAlert.value!.answer(true)
  await flushPromises()
  await press('Save')
  expect(made(sent).at(-1)).toMatchObject({
    call: SELL,
    body: { client_id, connect_type: 'client', products: [{ id: 1, count: 1 }] },
  })
  expect(isOpen()).toBe(false)
})

it.each([
  ['starts a payment on the terminal that takes the method, but gives no money back there', '0', 3],
  ['asks no terminal for a sale that costs nothing', '100', null],
])('%s', async (_, discount, dotypay_terminal_id) => {
  const sent = setUp()
  Object.assign(useDotypay(), {
    dotypayConnect: { payment_methods: ['cash'] },
    terminals: [{ id: 3, poi_id: 'Bar', default_terminal: 1 }],
  })
  await open(null)
  await page.get('.product-chip').trigger('click')
  expect(button('Save')).toBeUndefined()
  await page.get('[aria-label="Perform reverse operation"]').trigger('click')
  expect(button('Start payment')!.attributes('disabled')).toBeDefined()
  await page.get('[aria-label="Perform reverse operation"]').trigger('click')
  await page.get('.sale-line-discount input').setValue(discount)
  await press('Start payment')
  expect(sent.at(-1)!.body).toMatchObject({ dotypay_terminal_id })
})

describe('an instalment', () => {
  const INSTALMENTS = 'GET api/v2/owner/clients/5/membership-payments?page=1&per_page=100&sort_by=&sort_desc='
  const pays = { client_id: 5, connect_type: 'membership_payment', connect_id: 12 }
  const pay = () => open(null, 5, 'Eva', 'membership_payment', 12, [{ ...product(2, 3), price: 49 }])
  const withInstalment = (known: object) =>
    setUp({ [INSTALMENTS]: { data: { payments: { data: [{ id: 12, amount: '49.00', paid_at: null, ...known }] } } } })

  it('is sold at its own price, and once after a double click', async () => {
    const sent = withInstalment({})
    await Promise.all([pay(), pay()])
    await press('Save')
    expect(isOpen()).toBe(false)
    expect(sent.at(-1)!.body).toMatchObject({ ...pays, products: [{ id: 2, price: 49, count: 1 }] })
    expect(told).toContain('reloadMembershipPayments')
  })

  it('whose amount has changed is paid only after somebody has seen the new one', async () => {
    const sent = withInstalment({ amount: 55 })
    await pay()
    await press('Save')
    expect(made(sent)).toEqual([])
    expect(page.get('.sale-total').text()).toContain('55')
    await press('Save')
    expect(sent.at(-1)!.body).toMatchObject({ ...pays, products: [{ id: 2, price: 55 }] })
  })

  it('that another desk has sold is removed from the bill, and the rest can be sold', async () => {
    const sent = withInstalment({ paid_at: '2026-03-01 08:00:00' })
    await pay()
    await page.get('.product-chip').trigger('click')
    await press('Save')
    expect(made(sent)).toEqual([])
    await press('Save')
    expect(sent.at(-1)!.body).toMatchObject({ products: [{ id: 1 }], connect_type: 'client', connect_id: null })
  })

  it('is not paid by a bill from which its line was removed', async () => {
    const sent = withInstalment({})
    await pay()
    await page.get('.product-chip').trigger('click')
    await page.get('.sale-line [aria-label=Delete]').trigger('click')
    await press('Save')
    expect(sent.at(-1)!.body).toMatchObject({ products: [{ id: 1 }], connect_type: 'client', connect_id: null })
    expect(told).not.toContain('reloadMembershipPayments')
  })
})

const newPrice = { 'GET api/v2/manager/products/list': offer([product(1, 2.5), product(2, 3)]) }
it.each<[what: string, type: string, changes: Parameters<typeof fakeService>[0], lines: object[]]>([
  ['price', 'client', newPrice, [{ id: 1, price: 2.5 }]],
  [
    'price beside what is on the account',
    'receipt',
    newPrice,
    [
      { id: 2, price: 4 },
      { id: 1, price: 2.5 },
    ],
  ],
  [
    'discount',
    'client',
    {
      [`GET ${CLIENT}/discounts/product`]: {
        data: { client_discounts: [], global_discounts: [{ discount_percent: 50 }] },
      },
    },
    [{ id: 1, discount: 50 }],
  ],
])('doesn’t sell at an outdated %s: the person sees the new one, and confirms it', async (_, type, changes, lines) => {
  setUp()
  await open(type, 5, 'Eva')
  await page.get('.product-chip').trigger('click')
  const sent = fakeService({ ...answers, ...changes })
  await press('Save')
  expect(made(sent)).toEqual([])
  expect(told).toContain('notifyActionError')
  await press('Save')
  expect(sent.at(-1)!.body).toMatchObject({ products: lines })
})

it('warns of another desk’s changes of the account, but not of its own save that got no answer', async () => {
  let stored = [line(1)]
  let isLost = true
  const sent = setUp({
    [`GET ${CLIENT}/products/list`]: () => ({ data: { ...visit, selected: stored } }),
    [`POST ${CLIENT}/products`]: ({ body }) => {
      stored = (body as { products: typeof stored }).products
      return isLost ? 'silence' : {}
    },
  })
  await open('beep', 5, 'Eva')
  await page.get('.product-chip').trigger('click')
  stored = [line(1), line(2)]
  await press('Save')
  expect(told).toContain('notifyActionError')
  expect(made(sent)).toEqual([])
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await press('Save')
  isLost = false
  await press('Save')
  expect(made(sent), 'nobody has read yet that it may be saved').toHaveLength(1)
  await vi.advanceTimersByTimeAsync(2000)
  await press('Save')
  expect(isOpen()).toBe(false)
  expect(sent.at(-1)!.body).toMatchObject({
    products: [
      { id: 1, count: 2 },
      { id: 2, count: 1 },
    ],
  })
})

it('saves no account that can’t be loaded anew: what another desk has added would be lost', async () => {
  setUp()
  await open('receipt_locker', 77, 'Eva', 'receipt')
  const sent = fakeService({ ...answers, [`GET ${RECEIPT}/77`]: { status: 503 } })
  await press('Save')
  expect(sent.map(({ call }) => call)).toEqual([`GET ${RECEIPT}/77`])
})

it('moves no account that another desk has changed since', async () => {
  const peter = { id: 6, user: { name: 'Peter' } }
  let selected = [line(1)]
  const sent = setUp({
    [`GET ${RECEIPT}`]: { data: { in_gym: [], receipts: [peter], locker_receipts: [], special_card_receipts: [] } },
    [`GET ${CLIENT}/products/list`]: () => ({ data: { ...visit, selected } }),
    [`POST ${RECEIPT}/5/move`]: {},
  })
  await open('beep', 5, 'Eva')
  await press('Move to another account')
  selected = [line(1), line(2)]
  await press('Move')
  await press('Confirm transfer')
  expect(made(sent)).toEqual([])
  expect(told).toContain('notifyActionError')
})

it.each([
  ['Discount', '1o', { discount: 10 }],
  ['Price', '', { price: 10 }],
])('sells nothing as long as the %s is "%s"', async (label, typed, line) => {
  const sent = setUp()
  useSession().setUser({ id: 1, account: { id: 1, type: 'owner' } } as User)
  await open(null)
  await page.get('.product-chip').trigger('click')
  await page.get(`input[aria-label="${label}"]`).setValue(typed)
  await press('Save')
  expect(made(sent)).toEqual([])
  await page.get(`input[aria-label="${label}"]`).setValue('10')
  await press('Save')
  expect(sent.at(-1)!.body).toMatchObject({ products: [{ id: 1, ...line }] })
})

describe('a sale by card', () => {
  const terminals = [{ id: 3, poi_id: 'Bar', default_terminal: 1 }] as unknown as DotypayTerminal[]
  const askedForCard = { payment_method: 'card_payment', dotypay_terminal_id: 3 }
  async function sell(state: Partial<ReturnType<typeof useDotypay>>, givesBack = false) {
    const sent = setUp()
    Object.assign(useDotypay(), state)
    await open(null)
    await page.get('.product-chip').trigger('click')
    if (givesBack) await page.get('[aria-label="Perform reverse operation"]').trigger('click')
    await choose('Transaction type', 'Card payment')
    await press('Save')
    expect(made(sent)).toEqual([])
    return sent
  }

  it('asks a terminal for the card also when the terminals are known only after the press', async () => {
    const sent = await sell({ areTerminalsAwaited: true })
    Object.assign(useDotypay(), { terminals, areTerminalsAwaited: false })
    await flushPromises()
    expect(sent.at(-1)!.body).toMatchObject(askedForCard)
  })

  it('is not made while the terminals cannot be loaded, and asks for them again at each try', async () => {
    const sent = await sell({ haveTerminalsFailed: true })
    expect(isOpen()).toBe(true)

    bus.on('getDotypayTerminals', () => Object.assign(useDotypay(), { terminals, haveTerminalsFailed: false }))
    await press('Save')
    expect(sent.at(-1)!.body).toMatchObject(askedForCard)
  })

  it('gives no money back through a terminal that is known only after the press', async () => {
    const sent = await sell({ areTerminalsAwaited: true }, true)
    Object.assign(useDotypay(), { dotypayConnect: { payment_methods: ['card_payment'] }, areTerminalsAwaited: false })
    await flushPromises()
    expect(made(sent)).toEqual([])
    expect(isOpen()).toBe(true)
  })
})
