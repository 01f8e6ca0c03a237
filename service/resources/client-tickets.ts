import { accountOf, addToAccount, changeCheckIn, linesOf, openReceipt, payerOf } from '../accounts'
import { done, numberOf, percentOf, refuse, takes, type Call, type Routes } from '../calls'
import { sellTemplate, takeBack } from '../charging'
import type { Client, Ticket } from '../clients'
import { discounts } from '../demo/discounts'
import { goOnWithProducts } from '../desk'
import type { Gym } from '../gyms'
import { endInstalments, moveInstalments } from '../instalments'
import { find, remove } from '../lists'
import {
  charge,
  counted,
  creditFor,
  handOver,
  isPaused,
  pause,
  pausedDays,
  setCredit,
  setExpiration,
  sharedTickets,
  ticketRecord,
  type Terms,
} from '../memberships'
import { perGym } from '../state'
import { chargeDefaultTerminal } from '../terminals'
import { sell, sellMembership } from '../till'
import { at, day } from '../time'
import { log } from '../timeline'

const CLIENT = 'api/v2/manager/clients/:id'
const TICKET = `${CLIENT}/tickets/:ticket` as const
const TERMS =
  'ticket activates_at charge_print payment_method dotypay_terminal_id price discount_percent sale_evidence_type charge_modifier_months?'
const CUSTOM = 'name! type credit expiration_days price locker_group activates_at sale_evidence_type'

const clientOf = ({ gym, params }: Call) => find(gym.clients, params.id!)
const ticketOf = (call: Call) => find(clientOf(call).tickets, call.params.ticket!)
const holderOf = (gym: Gym, ticketId: string) =>
  gym.clients.find(({ tickets }) => tickets.some(({ id }) => id === Number(ticketId))) ??
  refuse({ id: ['This membership no longer exists.'] }, 404)

/** Cards that pay memberships by themselves. */
const recurringPayments = perGym(({ clients, templates }) =>
  clients
    .filter(({ tickets }) => templates.find(({ id }) => id === tickets[0]?.base_ticket_id)?.recurring_payment)
    .filter((_, index) => index % 3 === 1)
    .map(({ id, tickets }, index) => ({
      id: id * 10,
      client_id: id,
      chargeable_id: tickets[0]!.id,
      created_at: at(-70 - index, '08:00'),
      status_text: index % 3 === 2 ? 'recurring_canceled' : 'recurring_active',
    })),
)

/** Writes into the timeline that a client got a ticket or more credit. */
function charged(call: Call, client: Client, ticket: Ticket) {
  const { name, expires_at } = ticket
  log(call.gym, client.id, 'ticket:charge', { template_name: name, expires_at }, call.person)
  return done('Charged')
}

/** Sells a membership from a template, or gives it without a sale, or puts it on the client's account. */
function chargeTemplate(call: Call, into?: Ticket) {
  const { gym, body } = call
  const client = clientOf(call)
  const template = find(gym.templates, body.ticket)
  const price = numberOf(body.price ?? template.price)
  const discount = percentOf(body.discount_percent)
  const { activates_at: startsAt, charge_modifier_months: months, sale_evidence_type: evidence } = body
  const terms = { into, startsAt, months, isEmpty: Boolean(body.charge_empty_ticket) }
  if (!(price >= 0)) refuse({ price: ['This is no price.'] })
  if (evidence === 'add_to_receipt') {
    const { name } = template
    const account = accountOf(gym, client) ?? openReceipt(gym, 'client', client.id)
    // On an account a membership has the id of its template below zero, so that it isn't taken for a product.
    addToAccount(account, [{ id: -template.id, name, price, count: 1, discount, type: 'ticket' }])
    return charged(call, client, charge(gym, client, template, { ...terms, sale: 'bill' }))
  }
  if (terms.isEmpty || evidence === 'no_sale_evidence')
    return charged(call, client, charge(gym, client, template, terms))
  const payment = {
    paymentMethod: body.payment_method,
    isPrinted: Boolean(body.charge_print),
    terminalId: body.dotypay_terminal_id,
  }
  return charged(call, client, sellTemplate(call, client, template, { ...terms, ...payment, price, discount }))
}

/** Sells a membership that staff describe themselves. */
function chargeCustom(call: Call, into?: Ticket) {
  const { gym, person, body } = call
  const client = clientOf(call)
  const credit = numberOf(body.credit)
  if (!(credit > 0)) refuse({ credit: ['The credit is required.'] })
  const price = numberOf(body.price) || 0
  const terms: Terms = {
    name: body.name,
    type: body.type,
    credit,
    cost: 1,
    expiration_days: Number(body.expiration_days) || 0,
  }
  const template = { name: body.name, price }
  const isHidden = body.sale_evidence_type === 'no_sale_evidence'
  const sale = isHidden ? null : sellMembership(gym, person, { template, client, paymentMethod: 'cash' }).id
  return charged(call, client, charge(gym, client, terms, { into, startsAt: body.activates_at, sale }))
}

function changeCredit(call: Call, ticket: Ticket, credit: number, info?: string) {
  const { name: ticket_name, credit: ticket_credit_from } = ticket
  setCredit(ticket, credit)
  const data = { ticket_name, ticket_credit_from, ticket_credit_to: ticket.credit, info }
  log(call.gym, ticket.client_id, 'ticket:change', data, call.person)
  return done()
}

function change(call: Call) {
  const { action, credit, count } = call.body
  const ticket = ticketOf(call)
  const step = { plus: 1, minus: -1 }[action as string]
  const changed = step ? ticket.credit + step * Number(count) * (ticket.cost || 1) : numberOf(credit)
  if (credit === '' || Number.isNaN(changed)) refuse({ credit: ['This is no number.'] })
  if (step && (changed < 0 || changed > ticket.full_credit))
    refuse({ count: ['The membership does not have as much.'] })
  return changeCredit(call, ticket, changed)
}

function destroy(call: Call) {
  const { gym, person, body } = call
  const client = clientOf(call)
  const ticket = ticketOf(call)
  const { id, name: ticket_name, credit: ticket_credit } = ticket
  if (recurringPayments(gym).some(({ chargeable_id }) => chargeable_id === id))
    refuse({ ticket: ['Cancel the recurring payments first.'] })
  if (body.reverse_sale) takeBack(gym, person, ticket, body.payment_method)
  endInstalments(gym, ticket)
  remove(client.tickets, id)
  log(gym, client.id, 'ticket:removed', { ticket_name, ticket_credit }, person)
  return done('Deleted')
}

function move({ gym, person, params, body }: Call) {
  const from = holderOf(gym, params.ticket!)
  const to = find(gym.clients, body.client_id)
  const ticket = find(from.tickets, params.ticket!)
  if (from === to) refuse({ client_id: ['The membership is already this client’s.'] })
  remove(from.tickets, ticket.id)
  to.tickets.push(Object.assign(ticket, { client_id: to.id, shared_with: null }))
  moveInstalments(gym, ticket)
  const data = { ticket_name: ticket.name, ticket_credit: ticket.credit }
  const other = ({ id, user }: Client) => ({ client_id: id, client_name: user.name })
  log(gym, from.id, 'ticket:moved', { ...data, direction: 'from', ...other(to) }, person)
  log(gym, to.id, 'ticket:moved', { ...data, direction: 'to', ...other(from) }, person)
  return done('The membership has been moved')
}

function share({ gym, person, params, body }: Call) {
  const holder = holderOf(gym, params.ticket!)
  const ticket = find(holder.tickets, params.ticket!)
  const { id, user } = find(gym.clients, body.client_id)
  if (ticket.shared_with || id === holder.id) refuse({ client_id: ['The membership is shared already.'] })
  ticket.shared_with = id
  log(gym, holder.id, 'ticket:shared', { ticket_name: ticket.name, client_id: id, client_name: user.name }, person)
  return done('The membership has been shared')
}

function handleArrear(call: Call) {
  const { gym, person, body } = call
  const ticket = ticketOf(call)
  if (ticket.credit >= 0) refuse({ credit: ['Nothing is owed.'] })
  const tax = gym.templates.find(({ id }) => id === ticket.base_ticket_id)?.tax
  const template = { name: ticket.name, price: -ticket.credit, tax }
  const sale = sellMembership(gym, person, { template, client: clientOf(call), paymentMethod: body.payment_method })
  chargeDefaultTerminal(call.service, gym, sale)
  return changeCredit(call, ticket, 0)
}

function setPause(call: Call, ticket: Ticket, lastDay: string | null) {
  pause(ticket, lastDay)
  const data = { ticket_name: ticket.name, activates_at: lastDay }
  log(call.gym, ticket.client_id, lastDay ? 'ticket:paused' : 'ticket:activated', data, call.person)
}

/** What a client buys most often. If that is too little, the gym's first products are added. */
function usualProducts(gym: Gym, clientId: number) {
  const bought = gym.orders.filter(({ connectable_id }) => connectable_id === clientId).flatMap(({ items }) => items)
  const count = (productId: number) => bought.filter(({ id }) => id === productId).length
  return gym.products
    .filter(({ not_sellable_separately }) => !not_sellable_separately)
    .sort((a, b) => count(b.id) - count(a.id))
    .slice(0, 5)
}

function products(call: Call) {
  const { gym } = call
  const client = clientOf(call)
  const account = accountOf(gym, client)
  const creditTickets = creditFor(gym, client)
  // What is on an account already is paid as it was saved.
  const choosesCredit = gym.settings.auto_select_credit_ticket_on_purchase && !account?.products.length
  const payer = payerOf(client, account) ?? (choosesCredit ? creditTickets[0] : undefined)
  return {
    creditTickets: creditTickets.map(({ id, name, credit }) => ({ id, name, credit })),
    selected: account ? linesOf(gym, account) : [],
    productsFromCredit: payer?.id ?? null,
    paymentMethod: account?.payment_method ?? null,
    most_usual_products: usualProducts(gym, client.id),
  }
}

const isRunning = (ticket: Ticket) => ticket.type === 'period' && ticket.credit > 0

export default {
  [`GET ${CLIENT}/tickets/list`]: (call) => ({
    tickets: [
      ...clientOf(call).tickets.map((ticket) => ticketRecord(call.gym, ticket)),
      ...sharedTickets(call.gym, clientOf(call).id).map((ticket) => ({ ...ticket, shared: 1 })),
    ].map((ticket) => ({ ...ticket, ...counted(ticket) })),
  }),

  'GET api/v2/manager/clients/tickets/credit': ({ gym }) => ({
    clients: gym.clients
      .map(({ id, user, tickets }) => ({
        id,
        user: { name: user.name, email: user.email },
        tickets: tickets.map((ticket) => ticketRecord(gym, ticket)),
        shared_tickets: sharedTickets(gym, id),
      }))
      .filter(({ tickets, shared_tickets }) =>
        [...tickets, ...shared_tickets].some(({ type, credit }) => type !== 'period' && credit > 0),
      ),
  }),

  /**
   * A discount of the client's category wins over the client's own: the client takes the last one of `client_discounts`,
   * and the first one of `global_discounts`.
   */
  [`GET ${CLIENT}/discounts/:type`]: (call) => {
    const { id, categories } = clientOf(call)
    const ofType = discounts(call.gym).filter(({ type }) => type === call.params.type)
    const own = ofType.filter((one) => one.connectable_type === 'client' && one.connectable_id === id)
    const shared = ofType.filter(
      (one) => one.connectable_type === 'category' && categories.some((category) => category.id === one.connectable_id),
    )
    return {
      client_discounts: [...own, ...shared].filter(({ sellable_id }) => sellable_id),
      global_discounts: [...shared, ...own].filter(({ sellable_id }) => !sellable_id),
    }
  },

  // ---- Selling ----

  [`POST ${CLIENT}/tickets/add`]: takes(`${TERMS} charge_empty_ticket`, (call) => chargeTemplate(call)),
  [`POST ${TICKET}/charge`]: takes(TERMS, (call) => chargeTemplate(call, ticketOf(call))),
  [`POST ${CLIENT}/tickets/custom/add`]: takes(CUSTOM, (call) => chargeCustom(call)),
  [`POST ${TICKET}/custom/charge`]: takes(CUSTOM, (call) => chargeCustom(call, ticketOf(call))),

  // ---- Changing ----

  [`POST ${TICKET}/credit`]: takes('action credit count', change),
  [`POST ${TICKET}/credit/products`]: takes('products', (call) => {
    const { gym, person, body } = call
    const ticket = ticketOf(call)
    if (!body.products.length) refuse({ products: ['Choose a product.'] })
    const ticket_credit_from = ticket.credit
    const clientId = ticket.client_id
    sell(gym, person, { lines: body.products, clientId, ticketId: ticket.id, paymentMethod: 'credit_transaction' })
    handOver(gym, clientOf(call), body.products)
    const data = { ticket_name: ticket.name, ticket_credit_from, ticket_credit_to: ticket.credit }
    log(gym, clientId, 'ticket:change', data, person)
    return done()
  }),
  [`POST ${TICKET}/expiration`]: takes('expiration_days', (call) => {
    const ticket = ticketOf(call)
    const days = call.body.expiration_days === null ? null : Number(call.body.expiration_days)
    if (days !== null && !(days > pausedDays(ticket)))
      refuse({ expiration_days: ['The last day is today at the earliest, and comes after a pause.'] })
    setExpiration(ticket, days)
    return done()
  }),
  [`POST ${TICKET}/handle-arrear`]: takes('payment_method', handleArrear),
  [`POST ${TICKET}/destroy`]: takes('reverse_sale payment_method', destroy),
  'POST api/v2/manager/tickets/:ticket/move': takes('client_id', move),
  'POST api/v2/manager/tickets/:ticket/share': takes('client_id', share),
  [`DELETE ${TICKET}/shared`]: ({ gym, params }: Call) => {
    const ticket = find(holderOf(gym, params.ticket!).tickets, params.ticket!)
    if (ticket.shared_with !== Number(params.id)) refuse({ ticket: ['The membership is not shared with this client.'] })
    ticket.shared_with = null
    return done('The sharing has ended')
  },

  [`GET ${CLIENT}/tickets/auto-renew`]: ({ gym, params }) => ({
    recurring_payments: recurringPayments(gym).filter(({ client_id }) => client_id === Number(params.id)),
  }),
  [`DELETE ${CLIENT}/tickets/auto-renew/:payment`]: ({ gym, params }) => {
    remove(recurringPayments(gym), params.payment!)
    return done('The recurring payment has been cancelled')
  },

  // ---- Pausing ----

  [`POST ${TICKET}/pause`]: takes('pause_to', (call) => {
    const ticket = ticketOf(call)
    if (!isRunning(ticket) || isPaused(ticket)) refuse({ ticket: ['This membership cannot be paused.'] })
    if (!(call.body.pause_to > day())) refuse({ pause_to: ['Choose tomorrow or a later day.'] })
    setPause(call, ticket, call.body.pause_to)
    return done('The membership has been paused')
  }),
  [`POST ${TICKET}/activate`]: (call: Call) => {
    setPause(call, ticketOf(call), null)
    return done('The membership is active again')
  },
  'GET api/v2/manager/clients/tickets/paused/count': ({ gym }) => {
    const holders = gym.clients.filter(({ tickets }) => tickets.some(isRunning))
    const paused = holders.filter(({ tickets }) => tickets.some(isPaused)).length
    return { clients_with_paused_tickets: paused, clients_without_paused_tickets: holders.length - paused }
  },
  'POST api/v2/manager/clients/tickets/active/change': takes('activate', (call) => {
    const isRenewed = Boolean(Number(call.body.activate))
    const tickets = call.gym.clients.flatMap((client) => client.tickets.filter(isRunning))
    const changed = tickets.filter((ticket) => isPaused(ticket) === isRenewed)
    for (const ticket of changed) setPause(call, ticket, isRenewed ? null : day(365))
    return done(`${changed.length} memberships ${isRenewed ? 'renewed' : 'paused'}`)
  }),

  // ---- What a client takes during a visit ----

  [`GET ${CLIENT}/products/list`]: products,
  [`POST ${CLIENT}/products`]: takes('products productsFromCredit paymentMethod', (call) => {
    const { products, productsFromCredit: ticketId, paymentMethod } = call.body
    changeCheckIn(call.gym, call.person, clientOf(call), { products, ticketId, paymentMethod })
    goOnWithProducts(call.service, call.gym, clientOf(call))
    return done()
  }),
} satisfies Routes
