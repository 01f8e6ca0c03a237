import { done, refuse, type Routes } from '../../calls'
import { staffedGyms } from '../../demo/back-office'
import { gymOrders } from '../../demo/gym-orders'
import { newestFirst, remove } from '../../lists'
import type { Service } from '../../server'

const path = 'api/v2/admin/orders'

const allOrders = (service: Service) =>
  staffedGyms(service)
    .flatMap((gym) => gymOrders(gym).map((order) => ({ ...order, gym: { id: gym.id, name: gym.name } })))
    .sort(newestFirst)

export const unfinishedOrders = (service: Service) =>
  allOrders(service).filter(({ status }) => ['created', 'approved', 'shipped'].includes(status))

export default {
  [`GET ${path}`]: ({ service }) => ({ orders: allOrders(service) }),

  [`GET ${path}/unfinished`]: ({ service }) => ({ unfinished_orders_count: unfinishedOrders(service).length }),

  [`DELETE ${path}/:id`]: ({ service, params }) => {
    const gym = staffedGyms(service).find((one) => gymOrders(one).some(({ id }) => id === Number(params.id)))
    if (!gym) return refuse({ id: ['This order no longer exists.'] }, 404)
    remove(gymOrders(gym), params.id!)
    return done('Deleted')
  },
} satisfies Routes
