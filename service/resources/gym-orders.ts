import { done, publicCall, refuse, takes, type Call, type Routes } from '../calls'
import { createGymOrder, gymOrders, type GymOrder } from '../demo/gym-orders'
import { find } from '../lists'
import { perService } from '../state'
import { newId, now } from '../time'

const PATH = 'api/v2/owner/gym-orders'

/** Pages where an order is paid by card, and where each leads back to. */
const payments = perService(() => new Map<string, { order: GymOrder; returnTo: string }>())

function startPayment({ service, body }: Call, order: GymOrder) {
  const token = crypto.randomUUID()
  payments(service).set(token, { order, returnTo: body.redirect_url })
  return { redirect_url: `${service.url}/api/v2/gym-orders/payments/${token}` }
}

const answer = (call: Call, order: GymOrder) => ({
  order,
  payment_response: order.payment_method === 'card' ? startPayment(call, order) : null,
})

function findUnpaid({ gym, params }: Call): GymOrder {
  const order = find(gymOrders(gym), params.id!)
  return order.status === 'created' && !order.paid_at ? order : refuse({ id: ['This order can’t be changed anymore.'] })
}

export default {
  [`GET ${PATH}`]: ({ gym }) => ({ orders: gymOrders(gym) }),

  [`POST ${PATH}`]: takes('payment_method items email! phone_number! redirect_url', (call) => {
    const { gym, body } = call
    if (!body.items.length) refuse({ items: ['The cart is empty.'] })
    const { payment_method, email, phone_number } = body
    const order = createGymOrder({
      id: newId(),
      created_at: now(),
      payment_method,
      email,
      phone_number,
      orderables: body.items.map(({ description, note, quantity, unit_price }: Call['body']) => ({
        pivot: { description, note: note ?? null, quantity, unit_price: Number(unit_price) },
      })),
    })
    gymOrders(gym).unshift(order)
    return answer(call, order)
  }),

  [`PUT ${PATH}/:id/payment-method`]: takes('payment_method redirect_url', (call) => {
    const order = findUnpaid(call)
    order.payment_method = call.body.payment_method
    return answer(call, order)
  }),

  [`POST ${PATH}/:id/payment-link`]: takes('redirect_url', (call) => startPayment(call, findUnpaid(call))),

  [`DELETE ${PATH}/:id`]: (call) => {
    findUnpaid(call).status = 'canceled'
    return done('Cancelled')
  },

  /** In place of the payment page: the card pays at once, and the browser returns. */
  'GET api/v2/gym-orders/payments/:token': publicCall(({ service, params }) => {
    const payment = payments(service).get(params.token!)
    if (!payment) return refuse({ token: ['This payment has ended.'] }, 404)
    payments(service).delete(params.token!)
    payment.order.paid_at ??= now()
    return Response.redirect(`${payment.returnTo}?orderNumber=${payment.order.number}&success=true`)
  }),
} satisfies Routes
