import { done, refuse, takes, type Call, type Routes } from '../calls'
import type { Template, TicketType } from '../clients'
import { rules } from '../demo/ticket-rules'
import type { Gym } from '../gyms'
import { lengthOf } from '../instalments'
import { file, find, named, page, remove } from '../lists'
import { byVatRate, countSold, csv, narrow, sumOf } from '../sales'
import { productRecord, withoutVat } from '../stock'
import { cents, membershipSales } from '../till'
import { day, newId } from '../time'
import { isValid } from '../visits'

const FILTER = 'date_from date_to staff_id payment_methods'
const TEMPLATE =
  'name! type credit expiration_days trigger locker_group_id price card_payment tax identification show_manual ' +
  'products_mandatory one_time sync_dotypos rules? products franchise restrictions recurring_payment categories'

/** A template also keeps what staff chose for it, in the form in which the client sent it. */
type Written = Template & {
  rules?: number[]
  products?: { id: number; automatic: boolean }[]
  categories?: number[]
  restrictions?: string[] | null
}

function templateRecord(gym: Gym, template: Written) {
  const { credit, price, tax, products = [] } = template
  const issued = gym.clients.flatMap(({ tickets }) => tickets).filter((one) => one.base_ticket_id === template.id)
  const sold = membershipSales(gym).filter((one) => one.base_ticket_id === template.id)
  const lockerGroup = gym.lockerGroups.find(({ id }) => id === template.locker_group_id)
  return {
    trigger: null,
    locker_group_id: null,
    card_payment: null,
    recurring_payment: null,
    identification: null,
    show_manual: null,
    products_mandatory: 0,
    one_time: null,
    sync_dotypos: 0,
    dotypos_foreign_id: null,
    membership: null,
    ticket_membership_id: null,
    ...template,
    gym_id: gym.id,
    credit: String(credit),
    price: price.toFixed(2),
    price_without_vat: withoutVat(price, tax),
    charge_modifier: credit < 0 ? credit : null,
    charge_modifier_text: ['monthly', 'quarterly', 'half_year', 'yearly'][-credit - 1] ?? null,
    charge_modifier_months: template.membership ? lengthOf(template) : null,
    franchise_id: template.franchise ? gym.franchise_id : null,
    locker_group: lockerGroup ? named(lockerGroup) : null,
    rules: rules(gym)
      .filter(({ id }) => template.rules?.includes(id))
      .map(named),
    categories: gym.categories.filter(({ id }) => template.categories?.includes(id)).map(named),
    products: products.map(({ id }) => id),
    products_original: products.map(({ id, automatic }) => ({ id, automatic: automatic ? 1 : 0 })),
    restrictions: JSON.stringify(template.restrictions ?? []),
    issued_active: issued.filter(isValid).length,
    issued_total: Math.max(issued.length, sold.length),
  }
}

const templates = (gym: Gym, withHidden = false) =>
  gym.templates
    .filter(({ is_hidden }) => withHidden || !is_hidden)
    .map((template) => templateRecord(gym, template as Written))

/** The fields of a template from the body of a request. */
function fieldsFrom({ body }: Call) {
  const credit = Number(body.credit)
  const price = Number(body.price)
  if (!['period', 'enters', 'credit'].includes(body.type)) refuse({ type: ['Choose a type.'] })
  if (!credit || (credit < 0 && body.type !== 'period')) refuse({ credit: ['This is no credit.'] })
  if (body.price === '' || !(price >= 0)) refuse({ price: ['The price is required.'] })
  return { ...body, credit, price, tax: Number(body.tax), expiration_days: Number(body.expiration_days) || 0 }
}

/** Memberships that were sold, one row each. */
const soldRows = ({ gym, body }: Call) =>
  narrow(membershipSales(gym), body).map(({ sold_at, name, client_name, evided_by, payment_method, ...sale }) => ({
    sold_at,
    name,
    client: client_name,
    recorded_by: evided_by.name,
    payment_method,
    quantity: sale.quantity,
    price: sale.price,
    discount: sale.discount,
    total: sale.discounted_price,
    vat: sale.vat_amount,
  }))

export default {
  'GET api/v2/manager/tickets': ({ gym, query }) => {
    const tickets = templates(gym, query.has('with_hidden'))
    return {
      tickets,
      ticket_rules: rules(gym),
      products: gym.products.map((product) => productRecord(gym, product)),
      locker_groups: gym.lockerGroups.map(named),
      latest_ticket: [...templates(gym, true)].sort((a, b) => b.id - a.id)[0] ?? null,
    }
  },
  'GET api/v2/manager/tickets/list': ({ gym }) => ({ tickets: templates(gym) }),
  'GET api/v2/manager/tickets/sidebar': ({ gym }) => ({ tickets: templates(gym) }),
  'GET api/v2/owner/tickets/stats/basic': ({ gym }) => ({
    stats: Array.from({ length: 15 }, (_, index) =>
      countSold(membershipSales(gym).filter(({ sold_at }) => sold_at.startsWith(day(index - 14)))),
    ),
  }),

  'POST api/v2/manager/tickets/sales': takes(`${FILTER} no_sale_evidence? per_page`, ({ gym, query, body }) => {
    const sales = narrow(membershipSales(gym), body)
    return {
      sales: page(sales, query.get('page'), body.per_page).data,
      total: sumOf(sales.map(({ discounted_price }) => discounted_price)),
      total_items: sales.length,
    }
  }),
  'POST api/v2/owner/tickets/sales/download': takes(FILTER, (call) => file('memberships.csv', csv(soldRows(call)))),
  'POST api/v2/owner/tickets/sales/total-vat/download': takes(FILTER, (call) =>
    file(
      'memberships vat.csv',
      csv(byVatRate(soldRows(call).map(({ vat, total }) => ({ vat_amount: vat, price: total })))),
    ),
  ),

  'POST api/v2/owner/tickets': takes(TEMPLATE, (call) => {
    const template = fieldsFrom(call)
    // What one entry takes of the credit.
    const cost = { period: 1, enters: cents(template.price / template.credit) || 1, credit: 5 }[
      template.type as TicketType
    ]
    call.gym.templates.push({ ...template, id: newId(), cost, is_hidden: null })
    return done('Created')
  }),
  'PUT api/v2/owner/tickets/:id': takes(`${TEMPLATE} is_hidden`, (call) => {
    Object.assign(find(call.gym.templates, call.params.id!), fieldsFrom(call))
    return done()
  }),
  'DELETE api/v2/owner/tickets/:id': ({ gym, params }) => {
    const template = find(gym.templates, params.id!)
    if (templateRecord(gym, template as Written).issued_total)
      refuse({ id: ['Clients have this membership. Hide it instead.'] })
    remove(gym.templates, template.id)
    return done('Deleted')
  },
  'POST api/v2/owner/tickets/reorder': takes('items', ({ gym, body }) => {
    const order = body.items.map(({ id }: Template) => id)
    const placed = gym.templates
      .filter(({ id }) => order.includes(id))
      .sort((a, b) => order.indexOf(a.id) - order.indexOf(b.id))
    // Hidden ones that weren't shown keep their places.
    gym.templates = gym.templates.map((template) => (order.includes(template.id) ? placed.shift()! : template))
    return done('The order has been saved')
  }),
} satisfies Routes
