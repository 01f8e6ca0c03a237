import { done, percentOf, refuse, takes, type Routes } from '../calls'
import { discounts, type Discount } from '../demo/discounts'
import { find, remove } from '../lists'
import { newId } from '../time'

const PATH = 'api/v2/manager/sellable-connectable-discounts'

const isOf = (type: string, id: number) => (discount: Discount) =>
  discount.connectable_type === type && discount.connectable_id === Number(id)

export default {
  [`GET ${PATH}/index/:type/:id`]: ({ gym, params }) => {
    const found = discounts(gym).filter(isOf(params.type!, Number(params.id)))
    const sellableOf = ({ type, sellable_id }: Discount) =>
      (type === 'ticket' ? gym.templates : gym.products).find(({ id }) => id === sellable_id)
    return {
      discounts: found
        .filter(({ sellable_id }) => sellable_id !== null)
        .map((discount) => {
          const sellable = sellableOf(discount)
          return { ...discount, sellable: sellable ? { id: sellable.id, name: sellable.name } : null }
        }),
      global_discounts: found.filter(({ sellable_id }) => sellable_id === null),
    }
  },
  [`POST ${PATH}`]: takes('connectable_id connectable_type sellable_id type discount_percent', ({ gym, body }) => {
    const former = discounts(gym).filter(isOf(body.connectable_type, body.connectable_id))
    if (former.some(({ type, sellable_id }) => type === body.type && sellable_id === body.sellable_id))
      refuse({ sellable_id: ['There is a discount for it already.'] })
    discounts(gym).push({ id: newId(), ...body, discount_percent: percentOf(body.discount_percent) })
    return done('Created')
  }),
  [`PUT ${PATH}/global`]: takes('connectable_id connectable_type type discount_percent', ({ gym, body }) => {
    const discount_percent = percentOf(body.discount_percent)
    const former = discounts(gym)
      .filter(isOf(body.connectable_type, body.connectable_id))
      .find(({ type, sellable_id }) => type === body.type && sellable_id === null)
    if (former) former.discount_percent = discount_percent
    else discounts(gym).push({ id: newId(), ...body, sellable_id: null, discount_percent })
    return done()
  }),
  [`PUT ${PATH}/:id`]: takes('discount_percent', ({ gym, params, body }) => {
    find(discounts(gym), params.id!).discount_percent = percentOf(body.discount_percent)
    return done()
  }),
  [`DELETE ${PATH}/:id`]: ({ gym, params }) => {
    remove(discounts(gym), params.id!)
    return done('Deleted')
  },
} satisfies Routes
