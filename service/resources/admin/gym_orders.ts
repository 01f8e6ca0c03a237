import { allOrders, staffedGyms, unfinishedOrders } from '../../back-office'
import { done, refuse, type Routes } from '../../calls'
import { gymOrders } from '../../demo/gym-orders'
import { remove } from '../../lists'

const PATH = 'api/v2/admin/orders'

export default {
  [`GET ${PATH}`]: ({ service }) => ({ orders: allOrders(service) }),

  [`GET ${PATH}/unfinished`]: ({ service }) => ({ unfinished_orders_count: unfinishedOrders(service).length }),

  [`DELETE ${PATH}/:id`]: ({ service, params }) => {
    const gym = staffedGyms(service).find((one) => gymOrders(one).some(({ id }) => id === Number(params.id)))
    if (!gym) return refuse({ id: ['This order no longer exists.'] }, 404)
    remove(gymOrders(gym), params.id!)
    return done('Deleted')
  },
} satisfies Routes
