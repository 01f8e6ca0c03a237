import { bodyOf, completed, http, path, type Answer, type Messages } from '@/platform/http'
import type { Product } from './products'

export type TicketType = 'period' | 'enters' | 'credit'

/** A membership or pass that a client holds. */
export interface Ticket {
  id: number
  gym_id: number
  /** The client who owns it. */
  client_id: number
  name: string
  type: TicketType
  status: 'active' | 'inactive' | 'empty'
  /** Days of a period, else money; below zero the client owes it. */
  credit: number | string
  full_credit: number | string
  /** What one entry takes of the credit. */
  cost: number | string
  /** The last day of validity. */
  expires_at: string | null
  /** The last day of a pause. */
  activates_at: string | null
  /** Set when it is paid in instalments. */
  ticket_membership_id: number | null
  /** Whether a card may, or must, pay it by itself. */
  recurring_payment: 'allowed' | 'mandatory' | null
  /** The template that it was sold from. */
  base_ticket_id: number | null
  base: { restrictions: string[] | null } | null
  /** In lists to choose from: the ticket belongs to another client. */
  shared?: boolean | number
  /** On a ticket that somebody else shares. */
  pivot?: { client_name: string }
  /** The ticket stands for a benefit card. */
  benefit_ticket?: boolean | number
  multisport?: boolean | number
  up_balansea?: boolean | number
  /** Only the credit that is left is shown, and not the full one. */
  benefit?: boolean | number
}

/** One line of a sale. A field that staff have emptied is an empty text. */
export interface SaleItem extends Pick<Product, 'id' | 'name' | 'dotypos_foreign_id'> {
  price: number | string
  /** In whole percent. */
  discount: number | string
  /** Below zero it is a return. Without a count it is one piece. */
  count?: number | string | null
  /** A "ticket" is a membership, an "arrear" a debt that the service put there. */
  type: Product['type'] | 'arrear'
  /** How many were in stock. */
  sum: number
}

/** A card that pays a membership by itself. */
export interface RecurringPayment {
  id: number
  /** The ticket. */
  chargeable_id: number
  created_at: string
  /** "recurring_active" while it runs. */
  status_text: string
}

export interface SellableDiscount {
  sellable_id: number
  discount_percent: number
}

/** Null is an ordinary sale. "add_to_receipt" puts it on the client's open account. */
export type SaleEvidenceType = null | 'no_sale_evidence' | 'add_to_receipt'

/** How a membership from a template is paid and recorded. */
type ChargeTerms = [
  /** False prints no receipt, null prints it here. A text is the template's id at the point of sale, which prints. */
  print: boolean | string | null,
  paymentMethod: string,
  dotypayTerminalId: number | null,
  price: number | string | null,
  discountPercent: number | string,
  saleEvidenceType: SaleEvidenceType,
  months: number | null | undefined,
]
const termKeys = [
  'charge_print',
  'payment_method',
  'dotypay_terminal_id',
  'price',
  'discount_percent',
  'sale_evidence_type',
  'charge_modifier_months',
] as const

/** A membership without a template. */
type CustomTicket = [
  name: string,
  type: TicketType,
  credit: number | string,
  /** Null for a period. */
  expirationDays: number | string | null,
  price: number | string,
  lockerGroupId: number | '' | null,
  activatesAt: string | null,
  saleEvidenceType: Exclude<SaleEvidenceType, 'add_to_receipt'>,
]
const customKeys = [
  'name',
  'type',
  'credit',
  'expiration_days',
  'price',
  'locker_group',
  'activates_at',
  'sale_evidence_type',
] as const

/** A client for whom staff book a court, a room or a trainer. */
export interface BookingClient {
  id: number
  user: { name: string; email: string | null }
  tickets: Ticket[]
  shared_tickets: Ticket[]
}

type Holder = [clientId: number, ticketId: number]

/** What a client has taken and not paid yet. */
export interface ClientProducts {
  /** The memberships that could pay. */
  creditTickets: Pick<Ticket, 'id' | 'name' | 'credit'>[]
  selected: SaleItem[]
  /** The id of the membership that pays; -1 for none, null while nothing is chosen. */
  productsFromCredit: number | null
  paymentMethod: string | null
  most_usual_products: Product[]
}

/** The part of the clients' store for their memberships, and for what they buy during a visit. */
export const clientTicketActions = {
  getClientTickets: ([clientId]: [clientId: number]): Answer<{ tickets: Ticket[] }> =>
    http.get(path`api/v2/manager/clients/${clientId}/tickets/list`),

  getClientsWithCreditTicket: (): Answer<{ clients: BookingClient[] }> =>
    completed(http.get('api/v2/manager/clients/tickets/credit'), {
      clients: [{ user: { name: '-' }, tickets: [], shared_tickets: [] }],
    }),

  /** The discounts on single templates or products, and those on all of them. */
  getClientDiscounts: ([clientId, type]: [clientId: number, type: 'ticket' | 'product']): Answer<{
    client_discounts: SellableDiscount[]
    global_discounts: Pick<SellableDiscount, 'discount_percent'>[]
  }> =>
    completed(http.get(path`api/v2/manager/clients/${clientId}/discounts/${type}`), {
      client_discounts: [],
      global_discounts: [],
    }),

  // ---- Selling ----

  addTicket: ([clientId, ticket, activates_at, charge_empty_ticket, ...terms]: [
    clientId: number,
    templateId: number,
    activatesAt: string | null,
    isEmpty: 0 | 1,
    ...terms: ChargeTerms,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/add`, {
      ticket,
      activates_at,
      charge_empty_ticket,
      ...bodyOf(termKeys, terms),
    }),

  chargeTicket: ([clientId, ticket, ticketId, activates_at, ...terms]: [
    clientId: number,
    templateId: number,
    ticketId: number,
    activatesAt: string | null,
    ...terms: ChargeTerms,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/charge`, {
      ticket,
      activates_at,
      ...bodyOf(termKeys, terms),
    }),

  addCustomTicket: ([clientId, ...ticket]: [clientId: number, ...ticket: CustomTicket]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/custom/add`, bodyOf(customKeys, ticket)),

  chargeCustomTicket: ([clientId, ticketId, ...ticket]: [...Holder, ...ticket: CustomTicket]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/custom/charge`, bodyOf(customKeys, ticket)),

  // ---- Changing ----

  /** With an action it counts `count` steps up or down from `credit`. Without one, `credit` is the new value. */
  updateTicketCredit: ([clientId, ticketId, action, credit, count]: [
    ...Holder,
    action: 'minus' | 'plus' | null,
    credit: number | string,
    count: number | null,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/credit`, { action, credit, count }),

  updateTicketCreditWithProducts: ([clientId, ticketId, products]: [
    ...Holder,
    products: SaleItem[],
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/credit/products`, { products }),

  updateTicketExpiration: ([clientId, ticketId, expiration_days]: [
    ...Holder,
    days: number | string | null,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/expiration`, { expiration_days }),

  /** Sets the credit to zero, and records what was owed as a sale. */
  handleTicketArrear: ([clientId, ticketId, payment_method]: [...Holder, paymentMethod: string]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/handle-arrear`, { payment_method }),

  deleteTicket: ([clientId, ticketId, reverse_sale, payment_method]: [
    ...Holder,
    reversesSale: boolean,
    paymentMethod: string,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/destroy`, { reverse_sale, payment_method }),

  moveTicket: ([ticketId, client_id]: [ticketId: number, toClientId: number]): Answer<Messages> =>
    http.post(path`api/v2/manager/tickets/${ticketId}/move`, { client_id }),

  shareTicket: ([ticketId, client_id]: [ticketId: number, withClientId: number]): Answer<Messages> =>
    http.post(path`api/v2/manager/tickets/${ticketId}/share`, { client_id }),

  cancelTicketShare: ([clientId, ticketId]: Holder): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/shared`),

  getClientAutoRenewTickets: ([clientId]: [clientId: number]): Answer<{ recurring_payments: RecurringPayment[] }> =>
    http.get(path`api/v2/manager/clients/${clientId}/tickets/auto-renew`),

  cancelRecurringPayment: ([clientId, paymentId]: [clientId: number, paymentId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${clientId}/tickets/auto-renew/${paymentId}`),

  // ---- Pausing ----

  /** The last day of the pause, tomorrow at the earliest. */
  pauseTicket: ([clientId, ticketId, pause_to]: [...Holder, lastDay: string]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/pause`, { pause_to }),

  activateTicket: ([clientId, ticketId]: Holder): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/tickets/${ticketId}/activate`),

  getClientsWithPausedTickets: (): Answer<{
    clients_with_paused_tickets: number
    clients_without_paused_tickets: number
  }> => http.get('api/v2/manager/clients/tickets/paused/count'),

  /** Pauses every membership of the gym with 0, renews them with 1. */
  pauseActivateTickets: ([activate]: [activate: 0 | 1]): Answer<Messages> =>
    http.post('api/v2/manager/clients/tickets/active/change', { activate }),

  // ---- What a client buys during a visit ----

  getClientProductsList: ([clientId]: [clientId: number]): Answer<ClientProducts> =>
    completed(http.get(path`api/v2/manager/clients/${clientId}/products/list`), {
      creditTickets: [],
      selected: [],
      most_usual_products: [],
    }),

  /** Fails with 423 when the visit's items have become an open account. */
  updateBeepProducts: ([clientId, productsFromCredit, products, paymentMethod]: [
    clientId: number,
    productsFromCredit: number | null,
    products: SaleItem[],
    paymentMethod: string,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${clientId}/products`, { products, productsFromCredit, paymentMethod }),
}
