import { cancel, checkInAccount, openReceipt } from '../accounts'
import type { Gym } from '../gyms'
import { instalments, payInstalment, type InstalmentPlan } from '../instalments'
import { takeLocker } from '../lockers'
import type { Product, SaleItem } from '../products'
import { letIn } from '../special-cards'
import { membershipProduct, receiptCards, writeLines, type ReceiptCard } from '../stock'
import { membershipSales, moveCash, sell, sellMembership, stockMovements, type Seller } from '../till'
import { formerCharges } from '../timeline'
import { day, minutesAgo, newId, now, pick, random, timeOf } from '../time'
import { createPeople } from './people'
import { specialCards } from './special-cards'

/** Two months, so that the figures of the last one can be compared with those of the month before. */
const DAYS = 62
const deliveries = [53, 39, 25, 11]

const methods = ['cash', 'cash', 'cash', 'card_payment', 'card_payment', 'card_payment', 'voucher_benefit'] as const
/** The ids of the products that are sold. Those that sell best are listed more than once. */
const favourites = [1, 1, 1, 2, 2, 3, 4, 4, 4, 5, 5, 5, 5, 6, 6, 7, 8, 9, 9, 10, 11, 12, 13, 14]

const lineOf = ({ id, name, price, type }: Product, seed: number): SaleItem => ({
  id,
  name,
  price,
  type,
  count: random(seed) > 0.8 ? 2 : 1,
  discount: random(seed + 1) > 0.92 ? 10 : 0,
})

/** What somebody buys at once. */
function basket(gym: Gym, seed: number): SaleItem[] {
  const ids = new Set(
    Array.from({ length: 1 + Math.floor(random(seed) * 3) }, (_, index) => pick(favourites, seed + index)),
  )
  return gym.products.filter(({ id }) => ids.has(id)).map((product) => lineOf(product, seed + product.id))
}

/** The templates that aren't paid in instalments. */
const soldAtOnce = ({ templates }: Gym) => templates.filter(({ membership }) => !membership)

function sellSomething(gym: Gym, person: Seller, seed: number, recordedAt: string) {
  const paymentMethod = pick(methods, seed + 3)
  const payment = { paymentMethod, recordedAt, isHidden: random(seed + 4) > 0.97, isPrinted: random(seed + 5) > 0.8 }
  const client = random(seed + 6) > 0.4 ? pick(gym.clients, seed + 7) : undefined
  if (random(seed + 8) > 0.8) {
    const discount = random(seed + 9) > 0.85 ? 10 : 0
    sellMembership(gym, person, {
      ...payment,
      template: pick(soldAtOnce(gym), seed + 10),
      client: pick(gym.clients, seed + 7),
      discount,
    })
    return
  }
  const order = sell(gym, person, { ...payment, lines: basket(gym, seed), clientId: client?.id })
  const isPaid = random(seed + 12) > 0.08
  if (gym.id === 1 && paymentMethod === 'card_payment')
    order.dotypay_payment = {
      id: newId(),
      service_id: `KV${order.id}`,
      terminal_id: 1,
      amount: order.total_price_discounted,
      status: isPaid ? 'paid' : 'failed',
      created_at: recordedAt,
      paid_at: isPaid ? recordedAt : null,
    }
  if (random(seed + 13) > 0.9)
    order.online_payment_documents.push({
      id: newId(),
      number: `${recordedAt.slice(0, 4)}${order.id}`,
      type: 'invoice',
    })
}

/** The instalments of a day that were paid at the desk. */
function sellInstalments(gym: Gym, person: Seller, date: string) {
  for (const instalment of instalments(gym)) {
    const { payable_type, paid_at, amount: price, client_id: clientId, base_ticket_id } = instalment
    if (!paid_at?.startsWith(date) || !payable_type?.includes('Order')) continue
    const { id, name } = membershipProduct(gym.templates.find((template) => template.id === base_ticket_id)!)
    const payment = { paymentMethod: 'card_payment', recordedAt: paid_at }
    const lines = [{ id, name, price, count: 1, discount: 0 }]
    payInstalment(instalment, sell(gym, person, { ...payment, lines, clientId }))
  }
}

/** A delivery: drinks from one supplier, snacks from the other. */
function deliver(gym: Gym, person: Seller, number: number, at: string) {
  const category = number % 2 ? 'Drinks' : 'Snacks'
  const goods = gym.products.filter((product) => product.type === 'goods' && product.category === category)
  const lines = goods.map(({ id, price }, index) => ({
    product_id: id,
    count: 12 - 6 * (index % 2),
    purchase_price: Math.round(price * (52 + number) + index) / 100,
  }))
  const card: ReceiptCard = {
    id: newId(),
    code: `P${at.slice(0, 4)}${String(number).padStart(4, '0')}`,
    processed_by: person.name,
    supplier_id: 2 - (number % 2),
    billing_date: at.slice(0, 10),
    invoice_id: `F${20_250 + number}`,
    lines: [],
    note: number === 3 ? 'One box was damaged; the supplier credits it on the next invoice.' : null,
  }
  receiptCards(gym).unshift(card)
  writeLines(gym, person, card, lines, at)
}

/** Shifts the history of the stock so that it ends with the numbers that the demo's products have. */
function settleStock(gym: Gym, wanted: Map<number, number>) {
  for (const product of gym.products) {
    const difference = wanted.get(product.id)! - product.sum
    for (const movement of stockMovements(gym))
      if (movement.product_id === product.id)
        movement.original_state = Math.round((movement.original_state + difference) * 1000) / 1000
    product.sum = wanted.get(product.id)!
  }
}

/** Some of those inside have taken something; others left an account open. */
function openAccounts(gym: Gym) {
  const inside = gym.clients.flatMap((client) => checkInAccount(client) ?? [])
  inside.slice(2, 7).forEach((account, index) => (account.products = basket(gym, index + 40)))
  const absent = gym.clients.filter((client) => !checkInAccount(client))
  for (const index of [1, 4, 8])
    openReceipt(gym, 'client', absent[index]!.id, {
      products: index === 8 ? [] : basket(gym, index),
      updated_at: minutesAgo(index * 95),
    })

  // Guests pay by their locker or by the card that let them in.
  const locker = takeLocker(gym, 'men', null)
  if (locker)
    locker.receiptId = openReceipt(gym, 'locker', locker.id, {
      products: basket(gym, 11),
      updated_at: minutesAgo(20),
    }).id
  const card = specialCards(gym)[1]!
  const entry = letIn(gym, card, { created_at: minutesAgo(50) })
  entry.receipt_id = openReceipt(gym, 'special_card', entry.id, {
    products: basket(gym, 12),
    special_card: { name: card.name },
  }).id
}

/** Some templates use what most don't: instalments, cards, an automatic validity, a hidden one. */
function describeTemplates(gym: Gym) {
  const [annual, monthly, , passes] = gym.templates
  const plan: InstalmentPlan = {
    id: gym.id,
    recurring_interval_type: 'month_first_day',
    payment_type: 'mixed',
    allow: ['payment_in_advance'],
    interval_type: 'monthly',
  }
  Object.assign(annual!, { membership: plan, ticket_membership_id: plan.id })
  Object.assign(annual!, { card_payment: 'allowed', recurring_payment: 'allowed', franchise: 1 })
  Object.assign(monthly!, { card_payment: 'allowed_self_charge', sync_dotypos: 1, dotypos_foreign_id: '72042001' })
  Object.assign(passes!, { card_payment: 'allowed_only_charged_once', identification: '2000012349901', rules: [1] })
  const common = { type: 'period', cost: 1, tax: 20, expiration_days: 0 } as const
  gym.templates.push(
    { ...common, id: 8, name: 'Quarterly membership', credit: -2, price: 105, is_hidden: null },
    { ...common, id: 9, name: 'Summer offer for returning members', credit: 60, price: 49, is_hidden: 1 },
  )
}

/** Invents two months of sales, deliveries and takings, and the accounts that are open now. */
export function seedSales(gym: Gym) {
  describeTemplates(gym)
  instalments(gym)
  const staff = createPeople().filter(({ accounts }) =>
    accounts.some(({ gymId, type }) => gymId === gym.id && ['owner', 'manager'].includes(type)),
  )
  const [owner] = staff
  if (!owner) return // a new gym has sold nothing yet
  const stocks = new Map(gym.products.map(({ id, sum }) => [id, sum]))
  const cash = () => gym.cashMovements.find(({ cash_register_id }) => cash_register_id === null)?.final_state ?? 0
  moveCash(gym, owner, null, 100, { created_at: `${day(-DAYS)} 06:30:00`, note: 'Change' })

  for (let back = DAYS; back >= 0; back--) {
    const date = day(-back)
    const count = (gym.id === 1 ? 8 : 3) + Math.floor(random(back + gym.id) * 6)
    if (deliveries.includes(back)) deliver(gym, owner, deliveries.indexOf(back) + 1, `${date} 06:45:00`)
    sellInstalments(gym, owner, date)
    for (let index = 0; index < count; index++) {
      const minute = 7 * 60 + Math.floor(((index + random(back * 31 + index)) * 13 * 60) / count)
      const at = timeOf(new Date(new Date(`${date}T00:00:00`).getTime() + minute * 60_000))
      if (at < now()) sellSomething(gym, pick(staff, back * 17 + index), gym.id * 100_000 + back * 100 + index, at)
    }
    // A product is taken off an account again.
    if (back % 5 === 2) cancel(gym, pick(staff, back), basket(gym, back)[0]!, 1, `${date} 17:20:00`)
    const takings = cash() - 100
    if (back && takings > 0)
      moveCash(gym, pick(staff, back), null, -takings, { created_at: `${date} 20:45:00`, note: 'Takings to the safe' })
  }
  settleStock(gym, stocks)
  membershipSales(gym)
    .filter((_, index) => index % 9 === 4)
    .forEach((sale) => (sale.note = 'Paid by the employer, see the attached list of names'))
  formerCharges(gym)
  openAccounts(gym)
}
