import type { Call } from './calls'
import type { Client, Template, Ticket } from './clients'
import { beginInstalments } from './instalments'
import { charge, type Charge } from './memberships'
import { chargeCard } from './terminals'
import { discounted, sellMembership } from './till'

interface Sale extends Charge {
  paymentMethod: string
  /** Another price than the template's. */
  price?: number
  /** In percent. */
  discount?: number
  isPrinted?: boolean
  terminalId?: number | null
}

/** Sells a client a membership from a template. One in instalments is no sale yet: each of them will be. */
export function sellTemplate(
  { service, gym, person }: Pick<Call, 'service' | 'gym' | 'person'>,
  client: Client,
  template: Template,
  { paymentMethod, price = template.price, discount = 0, isPrinted, terminalId, ...terms }: Sale,
): Ticket {
  if (template.membership) {
    const ticket = charge(gym, client, template, terms)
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
  return charge(gym, client, template, terms)
}
