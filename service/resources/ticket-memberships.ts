import { done, numberOf, onlyWith, refuse, takes, type Call, type Routes } from '../calls'
import type { Gym } from '../gyms'
import { instalments, type Instalment } from '../instalments'
import { find, page } from '../lists'
import { sumOf } from '../sales'
import { membershipProduct } from '../stock'
import { day, newId } from '../time'

const PLAN = 'recurring_interval_type payment_type allow interval_type'
const PLANS = 'api/v2/owner/tickets/:template/memberships'
const PAYMENTS = 'api/v2/owner/clients/:client/membership-payments'

function instalmentRecord(gym: Gym, instalment: Instalment) {
  const template = gym.templates.find(({ id }) => id === instalment.base_ticket_id)
  return { ...instalment, base_ticket: template ? { product: membershipProduct(template) } : null }
}

/** A page of instalments, sorted as the query asks. */
function listed({ gym, query }: Call, rows: Instalment[]) {
  const key = query.get('sort_by') === 'amount' ? 'amount' : 'payment_at'
  const sign = query.get('sort_desc') === 'true' ? -1 : 1
  const sorted = [...rows].sort((a, b) => sign * (a[key] < b[key] ? -1 : a[key] > b[key] ? 1 : 0))
  const { data, total } = page(sorted, query.get('page'), query.get('per_page'))
  return { data: data.map((instalment) => instalmentRecord(gym, instalment)), total }
}

const amountOf = (rows: Instalment[]) => sumOf(rows.map(({ amount }) => amount))

export default {
  [`GET ${PAYMENTS}`]: (call) => {
    const { gym, params } = call
    const client = find(gym.clients, params.client!)
    const own = instalments(gym).filter(({ client_id }) => client_id === client.id)
    const current = own.find(({ payment_at, paid_at }) => payment_at === day() && !paid_at)
    return {
      payments: listed(call, own),
      client: { id: client.id, user: client.user },
      current_day_payment: current ? instalmentRecord(gym, current) : null,
    }
  },
  [`PUT ${PAYMENTS}/:id/update-payment`]: takes('parameter value', ({ gym, params, body }) => {
    const { parameter, value } = body
    const instalment = find(instalments(gym), params.id!)
    if (instalment.paid_at) refuse({ [parameter]: ['This instalment is paid.'] })
    const amount = numberOf(value)
    if (parameter === 'payment_at' && /^\d{4}-\d\d-\d\d$/.test(value)) instalment.payment_at = value
    else if (parameter === 'amount' && value !== '' && amount >= 0) instalment.amount = amount
    else refuse({ [parameter]: ['This value can’t be used.'] })
    return done()
  }),

  ...onlyWith('can_see_graphs_and_stats', 'can_not_see_graphs_and_stats', {
    'GET api/v2/owner/membership-payments': (call) => {
      const from = call.query.get('date_from') ?? ''
      const to = call.query.get('date_to') ?? '9999'
      const rows = instalments(call.gym).filter(({ payment_at }) => payment_at >= from && payment_at <= to)
      return {
        payments: listed(call, rows),
        global_stats: {
          total_payments_amount: amountOf(rows),
          total_due_payments_amount: amountOf(rows.filter(({ payment_at, paid_at }) => !paid_at && payment_at < day())),
          total_paid_payments_amount: amountOf(rows.filter(({ paid_at }) => paid_at)),
        },
      }
    },
  }),

  [`POST ${PLANS}`]: takes(PLAN, ({ gym, params, body }) => {
    const template = find(gym.templates, params.template!)
    if (template.type !== 'period') refuse({ type: ['Only periods are paid in instalments.'] })
    if (template.membership) refuse({ id: ['This membership has its settings already.'] })
    const id = newId()
    Object.assign(template, { membership: { id, ...body }, ticket_membership_id: id })
    return done('Created')
  }),
  [`PUT ${PLANS}/:id`]: takes(PLAN, ({ gym, params, body }) => {
    const template = find(gym.templates, params.template!)
    if (template.ticket_membership_id !== Number(params.id)) refuse({ id: ['These settings no longer exist.'] }, 404)
    Object.assign(template.membership as object, body)
    return done()
  }),
  [`DELETE ${PLANS}/:id`]: ({ gym, params }) => {
    const template = find(gym.templates, params.template!)
    if (template.ticket_membership_id !== Number(params.id)) refuse({ id: ['These settings no longer exist.'] }, 404)
    Object.assign(template, { membership: null, ticket_membership_id: null, recurring_payment: null })
    return done('Deleted')
  },
} satisfies Routes
