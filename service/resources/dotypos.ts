/*
 * Answers requests about a gym's link to the Dotypos point of sale and records receipts for its
 * sales. Onboarding runs in order: the start route returns an address, opening it redirects the
 * browser back with a token and a cloud id, and the finish route takes these to store the
 * connection. That connection, held per gym, is what the other owner routes read, pick a branch
 * from or clear. The print routes look up a sale in different ways and both end in fiscalize.
 */
import { done, forOwners, publicCall, refuse, takes, type Call, type Routes } from '../calls'
import { connect, dotypos } from '../demo/dotypos'
import { find } from '../lists'
import { accountOf } from '../people'
import type { MembershipSale, Order } from '../products'
import { membershipSales } from '../till'
import { newId } from '../time'

const OWNER = 'api/v2/owner/dotypos'
const MANAGER = 'api/v2/manager/dotypos'

const connectionOf = ({ gym }: Call) =>
  dotypos(gym).connection ?? refuse({ dotypos: ['The gym has no Dotypos connection.'] })

/**
 * The connection is checked before the sale, so a gym without one gets that refusal even for an
 * unknown sale.
 */
function fiscalize(call: Call, sale?: Order | MembershipSale) {
  connectionOf(call)
  if (!sale) return refuse({ id: ['This sale no longer exists.'] }, 404)
  if (sale.dotypos_foreign_id) refuse({ id: ['This sale has its receipt already.'] })
  // Sale 41 gets '841'. The filled field is also what makes a second print of the same sale
  // refused.
  sale.dotypos_foreign_id = `8${sale.id}`
  return done('Printed')
}

export default {
  [`GET ${OWNER}`]: (call) => {
    const { gym } = call
    const { connection } = dotypos(gym)
    return {
      gym: { id: gym.id, uuid: gym.uuid, name: gym.name, dotypos_connect: connection },
      account_connectable: { dotypos_branch_id: accountOf(call).dotypos_branch_id },
      available_dotypos_branches: connection?.branches ?? [],
    }
  },

  [`POST ${OWNER}/onboarding/start`]: forOwners(({ service, headers }) => {
    const returnTo = new URL('/gym/administration/integrations', headers.get('Origin') ?? service.url)
    const query = new URLSearchParams({ return_to: returnTo.href })
    return { redirect: `${service.url}/api/v2/dotypos/onboarding?${query}` }
  }),

  /** In place of the point of sale's own page: the owner agrees at once, and the browser returns. */
  'GET api/v2/dotypos/onboarding': publicCall(({ query }) =>
    Response.redirect(`${query.get('return_to')}?navigation=dotypos&token=${crypto.randomUUID()}&cloudid=100000002`),
  ),

  [`POST ${OWNER}/:uuid/onboarding/finish`]: takes(
    'token? cloudid',
    forOwners(({ gym, params, body }) => {
      if (params.uuid !== gym.uuid) refuse({ gym: ['This is another gym.'] }, 403)
      if (!body.token) refuse({ token: ['The point of sale has not agreed.'] })
      dotypos(gym).connection = connect(gym, newId(), body.cloudid)
      return done('Connected')
    }),
  ),

  [`GET ${OWNER}/branches/synchronize`]: (call) => {
    const { branches } = connectionOf(call)
    // With two branches the first call adds a third, and later calls add nothing.
    if (branches.length < 3) branches.push({ id: 3, name: 'Summer terrace' })
    return done('Synchronised')
  },

  [`PUT ${OWNER}/branches/preferred`]: takes('dotypos_branch_id', (call) => {
    accountOf(call).dotypos_branch_id = find(connectionOf(call).branches, call.body.dotypos_branch_id).id
    return done()
  }),

  [`DELETE ${OWNER}/:id`]: forOwners((call) => {
    // The list of one makes find compare the id in the path with the present connection before it
    // is cleared.
    find([connectionOf(call)], call.params.id!)
    dotypos(call.gym).connection = null
    return done('Disconnected')
  }),

  [`POST ${MANAGER}/print-by-dotypay-payment`]: takes('dotypay_payment_id', (call) => {
    const { gym, body } = call
    // Orders stand first, so they are searched before membership sales. A sale without a payment
    // yields undefined, which equals no number.
    const sales = [...gym.orders, ...membershipSales(gym)]
    return fiscalize(
      call,
      sales.find(({ dotypay_payment }) => dotypay_payment?.id === Number(body.dotypay_payment_id)),
    )
  }),

  [`POST ${MANAGER}/print-by-sellable`]: takes('sellable_type sellable_id', (call) => {
    if (call.body.sellable_type !== 'order') refuse({ sellable_type: ['Only orders get a receipt here.'] })
    return fiscalize(
      call,
      call.gym.orders.find(({ id }) => id === Number(call.body.sellable_id)),
    )
  }),
} satisfies Routes
