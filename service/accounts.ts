import { numberOf, Refusal, refuse } from './calls'
import type { Client } from './clients'
import type { Gym } from './gyms'
import { handOver } from './memberships'
import type { Account, CanceledProduct, Receipt, SaleItem } from './products'
import { perGym } from './state'
import { discounted, sell, type Seller } from './till'
import { newId, now } from './time'
import { isInGym } from './visits'

export const canceledProducts = perGym((): CanceledProduct[] => [])

/** The products that a client has taken since coming in. They are kept in the check-in itself. */
export const checkInAccount = (client: Client): Account | undefined => (isInGym(client) ? client.beeps[0] : undefined)

export const clientReceipt = (gym: Gym, clientId: number) =>
  gym.receipts.find(({ type, holder_id }) => type === 'client' && holder_id === clientId)

/** What a client has to pay: the open account, else that of the check-in. */
export const accountOf = (gym: Gym, client: Client): Account | undefined =>
  clientReceipt(gym, client.id) ?? checkInAccount(client)

/** The membership whose credit will pay for an account. One that its holder no longer has pays nothing. */
export const payerOf = (client: Client | undefined, account: Account | undefined) =>
  client?.tickets.find(({ id }) => id === account?.ticket_id)

/** The lines of an account as the sale dialog sent them, with the present stock of each product. */
export const linesOf = (gym: Gym, { products }: Account) =>
  products.map((line) => {
    const { type = 'ticket', sum = 0, dotypos_foreign_id = null } = gym.products.find(({ id }) => id === line.id) ?? {}
    return { type, sum, dotypos_foreign_id, ...line }
  })

/** Opens an account. That of a client takes over the products of the check-in, and how they are to be paid. */
export function openReceipt(gym: Gym, type: Receipt['type'], holderId: number, known: Partial<Receipt> = {}): Receipt {
  const client = type === 'client' && gym.clients.find(({ id }) => id === holderId)
  const visit = client ? checkInAccount(client) : undefined
  const { products = [], payment_method, ticket_id } = visit ?? {}
  const account = { products: products.splice(0), payment_method, ticket_id }
  const receipt: Receipt = { id: newId(), type, holder_id: holderId, updated_at: now(), ...account, ...known }
  gym.receipts.push(receipt)
  if (visit) visit.ticket_id = null
  return receipt
}

interface AccountChange {
  /** Who gets the memberships among the products. */
  client?: Client
  products: SaleItem[]
  /** The membership whose credit will pay; -1 is none. */
  ticketId?: number | null
  paymentMethod?: string | null
}

/** Remembers what was taken off an account. */
export function cancel(gym: Gym, person: Seller, line: SaleItem, quantity: number, created_at = now()) {
  const price = numberOf(line.price)
  const discount = numberOf(line.discount)
  canceledProducts(gym).unshift({
    id: newId(),
    name: line.name,
    quantity,
    created_at,
    evided_by: person.name,
    evided_by_id: person.id,
    price,
    discount,
    discounted_price_total: discounted(price, quantity, discount),
  })
}

const isSameLine = (one: SaleItem, other: SaleItem) =>
  one.id === other.id &&
  numberOf(one.price) === numberOf(other.price) &&
  numberOf(one.discount) === numberOf(other.discount)
const countOf = (lines: SaleItem[]) => lines.reduce((sum, { count }) => sum + numberOf(count), 0)

/**
 * Replaces the lines of an account, and remembers the products that were taken off. One can stand there at several prices,
 * and what has only got another price wasn't taken off.
 */
export function changeAccount(gym: Gym, person: Seller, account: Account, change: AccountChange) {
  const { client, products, ticketId, paymentMethod = null } = change
  if (client) handOver(gym, client, products, account.products)
  for (const id of new Set(account.products.map((line) => line.id))) {
    const lines = account.products.filter((line) => line.id === id)
    let missing = countOf(lines) - countOf(products.filter((line) => line.id === id))
    for (const line of lines) {
      const fewer = numberOf(line.count) - countOf(products.filter((one) => isSameLine(one, line)))
      const quantity = Math.min(missing, fewer)
      if (quantity > 0) cancel(gym, person, line, quantity)
      missing -= Math.max(quantity, 0)
    }
  }
  Object.assign(account, {
    products,
    payment_method: paymentMethod,
    updated_at: now(),
    ticket_id: ticketId && ticketId > 0 ? ticketId : null,
  })
}

/** Replaces the products of a check-in, unless an open account has taken them over meanwhile. */
export function changeCheckIn(gym: Gym, person: Seller, client: Client, change: AccountChange) {
  const account = checkInAccount(client)
  if (!account || clientReceipt(gym, client.id))
    throw new Refusal(423, { errors: { products: ['The account has been moved or closed.'] } })
  changeAccount(gym, person, account, { ...change, client })
}

/** Adds lines to an account. If the same product is there at the same price, only its count rises. */
export function addToAccount(account: Account, lines: SaleItem[]) {
  for (const line of lines) {
    const same = account.products.find((one) => isSameLine(one, line))
    if (same) same.count = numberOf(same.count) + numberOf(line.count)
    else account.products.push({ ...line })
  }
  if ('updated_at' in account) account.updated_at = now()
}

/** Closes an account that was paid: its lines become a sale, and an open account is removed. */
export function closeAccount(
  gym: Gym,
  person: Seller,
  account: Account | undefined,
  { clientId, ...payment }: { clientId: number | null; paymentMethod?: string | null; isPrinted?: boolean },
) {
  if (!account) return refuse({ receipt: ['This account is closed already.'] }, 404)
  const client = gym.clients.find(({ id }) => id === clientId)
  const order = sell(gym, person, {
    lines: account.products,
    clientId,
    paymentMethod: payment.paymentMethod ?? account.payment_method ?? 'cash',
    ticketId: payerOf(client, account)?.id,
    isPrinted: payment.isPrinted,
  })
  gym.receipts = gym.receipts.filter((receipt) => receipt !== account)
  Object.assign(account, { products: [], ticket_id: null })
  return order
}
