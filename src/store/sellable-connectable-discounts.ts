/*
 * Manages the percentages that a client or a category gets off tickets and products. A discount is
 * for one item or, as a global one, for a whole type. Both kinds are read in one call but stored
 * by separate methods. Storing is typed to answer with messages only, so the id needed to change
 * or delete a discount comes from reading the list again.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages, type Option } from '@/platform/http'

export type SellableType = 'ticket' | 'product'
/** Who gets the discount. */
export type ConnectableType = 'client' | 'category'

export interface SellableConnectableDiscount {
  id: number
  type: SellableType
  /** Null once it was deleted. */
  sellable: Option | null
  discount_percent: number
}

export const useSellableConnectableDiscounts = defineStore('sellable-connectable-discounts', () => ({
  /** The global discounts apply to everything of their type. */
  getSellableConnectableDiscounts: ([id, type]: [connectableId: number, connectableType: ConnectableType]): Answer<{
    discounts: SellableConnectableDiscount[]
    global_discounts: { type: SellableType; discount_percent: number }[]
  }> => http.get(path`api/v2/manager/sellable-connectable-discounts/index/${type}/${id}`),

  // Each id needs its matching type: `sellable_id` 5 is one item with 'ticket' and another with
  // 'product'.
  storeSellableConnectableDiscount: ([connectable_id, connectable_type, sellable_id, type, discount_percent]: [
    connectableId: number,
    connectableType: ConnectableType,
    sellableId: number,
    type: SellableType,
    percent: number | string,
  ]): Answer<Messages> =>
    http.post('api/v2/manager/sellable-connectable-discounts', {
      connectable_id,
      connectable_type,
      sellable_id,
      type,
      discount_percent,
    }),

  // Global discounts are listed without an id, so connectable and type identify the one to set.
  storeGlobalSellableConnectableDiscount: ([connectable_id, connectable_type, type, discount_percent]: [
    connectableId: number,
    connectableType: ConnectableType,
    type: SellableType,
    percent: number | string,
  ]): Answer<Messages> =>
    http.put('api/v2/manager/sellable-connectable-discounts/global', {
      connectable_id,
      connectable_type,
      type,
      discount_percent,
    }),

  // Changes the percentage only; another item or receiver takes a delete and a new discount.
  updateSellableConnectableDiscount: ([id, discount_percent]: [
    id: number,
    percent: number | string,
  ]): Answer<Messages> => http.put(path`api/v2/manager/sellable-connectable-discounts/${id}`, { discount_percent }),

  deleteSellableConnectableDiscount: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/sellable-connectable-discounts/${id}`),
}))
