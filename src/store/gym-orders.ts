import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

export type GymOrderPaymentMethod = 'card' | 'bank_transfer'
export type GymOrderStatus = 'created' | 'approved' | 'shipped' | 'finished' | 'canceled' | 'refunded'

/** A line of the cart. Prices are in euro without VAT. */
export interface GymOrderItem {
  type: 'cards' | 'tablet'
  quantity: number
  variant: 'matte' | 'glossy' | 'brushed_aluminum' | 'black' | 'white'
  /** The logo on cards, or the plug of a tablet. */
  additional: '3d_logo_one_side' | '3d_logo_two_sides' | 'eu' | 'usa' | 'gb' | null
  note?: string
  description: string
  unit_price: number | string
  total_price: number
}

/** What a gym ordered from the service. */
export interface GymOrder {
  id: number
  number: number | string
  created_at: string
  payment_method: GymOrderPaymentMethod
  /** In euro without VAT. */
  total_price: number | string
  status: GymOrderStatus
  /** Null while it is unpaid. */
  paid_at: string | null
  phone_number: string | null
  orderables: { pivot: { description: string; note: string | null; quantity: number; unit_price: number | string } }[]
}

/** An order, with the address of the payment page if it is paid by card. */
export interface PaidOrder {
  order: GymOrder
  payment_response?: { redirect_url: string } | null
}

/** The payment page returns to the page now shown. */
const returnAddress = () => `${location.protocol}//${location.host}${location.pathname}`

export const useGymOrders = defineStore('gym-orders', () => ({
  getGymOrders: (): Answer<{ orders: GymOrder[] }> => http.get('api/v2/owner/gym-orders'),

  storeGymOrder: ([payment_method, items, email, phone_number]: [
    paymentMethod: GymOrderPaymentMethod,
    items: GymOrderItem[],
    email: string | null,
    phoneNumber: string | null,
  ]): Answer<PaidOrder> =>
    http.post('api/v2/owner/gym-orders', {
      payment_method,
      items,
      email,
      phone_number,
      redirect_url: returnAddress(),
    }),

  changeGymOrderPaymentMethod: ([id, payment_method]: [
    id: number,
    paymentMethod: GymOrderPaymentMethod,
  ]): Answer<PaidOrder> =>
    http.put(path`api/v2/owner/gym-orders/${id}/payment-method`, { payment_method, redirect_url: returnAddress() }),

  getOrderPaymentLink: ([id]: [id: number]): Answer<{ redirect_url: string }> =>
    http.post(path`api/v2/owner/gym-orders/${id}/payment-link`, { redirect_url: returnAddress() }),

  cancelGymOrder: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/gym-orders/${id}`),
}))
