/*
 * Lists and deletes the orders of goods for the back office, and asks for the number of unfinished
 * ones in a request of its own. Neither the list nor the number is stored, so both are out of date
 * after a deletion until fetched again.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { GymOrder } from '../gym-orders'

/** An order of goods with the gym that made it. */
export interface AdminGymOrder extends GymOrder {
  gym: { name: string } | null
  note: string | null
}

export const useAdminGymOrders = defineStore('admin/gym_orders', () => ({
  getOrders: (): Answer<{ orders: AdminGymOrder[] }> => http.get('api/v2/admin/orders'),

  getUnfinishedOrdersCount: (): Answer<{ unfinished_orders_count: number }> =>
    http.get('api/v2/admin/orders/unfinished'),

  deleteOrder: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/admin/orders/${id}`),
}))
