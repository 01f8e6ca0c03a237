import { type Routes, done, numberOf, percentOf, refuse, takes } from '../calls'
import { find } from '../lists'
import { discounted, membershipSales, payable, reverseMembership } from '../till'

export default {
  // Corrects a faulty record only: no cash moves.
  'PUT api/v2/owner/warehouse/sales/:id': takes(
    'name! payment_method quantity price! discount vat_amount',
    ({ gym, params, body }) => {
      const price = numberOf(body.price)
      const discount = percentOf(body.discount ?? 0, 'discount')
      if (!(price >= 0)) refuse({ price: ['This is no price.'] })
      const discounted_price = payable(gym, discounted(price, body.quantity, discount), body.payment_method)
      Object.assign(find(membershipSales(gym), params.id!), { ...body, price, discount, discounted_price })
      return done()
    },
  ),
  'DELETE api/v2/owner/warehouse/sales/:id': ({ gym, person, params }) => {
    reverseMembership(gym, person, find(membershipSales(gym), params.id!))
    return done('Deleted')
  },
  'POST api/v2/owner/warehouse/sales-products/note': takes('type id note', ({ gym, body }) => {
    const lines = gym.orders.flatMap(({ items }) => items.map(({ pivot }) => pivot))
    find<{ id: number; note: string | null }>(body.type === 'sale' ? membershipSales(gym) : lines, body.id).note =
      body.note
    return done()
  }),
} satisfies Routes
