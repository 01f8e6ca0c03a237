import { accountOf, cancel } from './accounts'
import { numberOf, type Call } from './calls'
import type { Client, Template, Ticket } from './clients'
import type { Gym } from './gyms'
import { beginInstalments } from './instalments'
import { charge, type Charge } from './memberships'
import type { Person } from './people'
import { chargeCard } from './terminals'
import { discounted, membershipSales, sell, sellMembership } from './till'

interface Sale extends Charge {
  paymentMethod: string
  /** Another price than the template's. */
  price?: number
  /** In percent. */
  discount?: number
  isPrinted?: boolean
  terminalId?: number | null
}

/** Sells a client a membership from a template. If it is paid in instalments, only the payment of each one is a sale. */
export function sellTemplate(
  { service, gym, person }: Pick<Call, 'service' | 'gym' | 'person'>,
  client: Client,
  template: Template,
  { paymentMethod, price = template.price, discount = 0, isPrinted, terminalId, ...terms }: Sale,
): Ticket {
  if (template.membership) {
    const ticket = charge(gym, client, template, { ...terms, sale: 'bill' })
    beginInstalments(gym, ticket, template, { price: discounted(price, 1, discount), months: terms.months })
    return ticket
  }
  const sale = sellMembership(gym, person, {
    template: { ...template, price },
    client,
    discount,
    paymentMethod,
    isPrinted,
  })
  chargeCard(service, gym, sale, terminalId)
  return charge(gym, client, template, { ...terms, sale: sale.id })
}

/** Takes an unpaid membership off the client's account. */
function takeOff(gym: Gym, person: Person, buyer: Client, lineId: number) {
  const account = accountOf(gym, buyer)
  const line = account?.products.find(({ id }) => id === lineId)
  if (!account || !line) return false
  line.count = numberOf(line.count) - 1
  if (!line.count) account.products.splice(account.products.indexOf(line), 1)
  cancel(gym, person, line, 1)
  return true
}

/** Gives back what a client paid for a membership on an account: its latest sale that wasn't given back yet. */
function refundBill(gym: Gym, person: Person, clientId: number, lineId: number, paymentMethod: string) {
  let balance = 0
  const paid = gym.orders
    .filter(({ connectable_id }) => connectable_id === clientId)
    .flatMap(({ items }) => items.filter(({ id }) => id === lineId))
    .find(({ pivot }) => (balance += pivot.quantity) > 0)
  if (!paid) return
  const { price, discount_percent: discount } = paid.pivot
  sell(gym, person, { lines: [{ id: lineId, name: paid.name, price, discount, count: -1 }], clientId, paymentMethod })
}

/**
 * Gives back what was last paid for a membership. This is recorded as a sale of -1 pieces: among the bills if it was paid
 * with an account, else among the sales of memberships.
 */
export function takeBack(gym: Gym, person: Person, ticket: Ticket, paymentMethod: string) {
  const { sale: saleId, name, base_ticket_id } = ticket
  const buyer = gym.clients.find(({ id }) => id === (ticket.bought_by ?? ticket.client_id))
  if (saleId === 'bill') {
    const lineId = -base_ticket_id!
    if (buyer && !takeOff(gym, person, buyer, lineId)) refundBill(gym, person, buyer.id, lineId, paymentMethod)
    return
  }
  const template = gym.templates.find(({ id }) => id === base_ticket_id)
  const sale = membershipSales(gym).find(({ id }) => id === saleId)
  const former = saleId === undefined && !template?.membership ? template : undefined
  const sold = sale ? { ...template, name, price: sale.price, tax: sale.vat_amount } : former
  if (sold)
    sellMembership(gym, person, {
      template: sold,
      client: buyer,
      discount: sale?.discount,
      quantity: -1,
      paymentMethod,
    })
}
