import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'
import type { SaleItem } from './client-tickets'
import type { Gym } from './gyms'
import type { Gender } from './lockers'
import type { Order } from './orders'
import type { Sale } from './sales'

/**
 * Where products are written down. Null and "client" are sales that are paid at once, without and with a client. The
 * others are accounts: that of a visit ("beep"), a client's open one, or one of a locker or a card of the gym.
 */
export type ReceiptType = null | 'client' | 'beep' | 'receipt' | 'receipt_locker' | 'receipt_special_card'

/** What a sale or an account is tied to. */
export type ReceiptConnectType = 'client' | 'receipt' | 'membership_payment'

interface AccountHolder {
  /** The client's id. */
  id: number
  user: { name: string; email: string | null } | null
  card_number: string | null
}

/** A client who is inside. The first visit is the current one. */
export interface ClientInGym extends AccountHolder {
  pips: { updated_at: string; data: { products?: SaleItem[] } | null }[]
}

interface OpenAccount {
  id: number
  updated_at: string
  /** Null before anything was put on it. */
  products: SaleItem[] | null
}

export interface ClientReceipt extends AccountHolder {
  receipt: OpenAccount | null
}

export interface LockerReceipt extends OpenAccount {
  /** Null once it was deleted. */
  locker: { number: number; gender: Gender; locker_group: { name: string } | null } | null
}

export interface SpecialCardReceipt extends OpenAccount {
  special_card_entry: { special_card: { name: string } | null } | null
}

/** Everything that is open now. */
export interface OpenReceipts {
  in_gym: ClientInGym[]
  receipts: ClientReceipt[]
  locker_receipts: LockerReceipt[]
  special_card_receipts: SpecialCardReceipt[]
}

export interface FoundReceiptClient {
  id: number
  name: string
  card_number: string | null
  email: string | null
  type: string
}

/** Sold products, a sold membership, or the latest one that a client was sold. */
export type PrintedType = 'order' | 'sale' | 'client_ticket'

export interface PrintedLine {
  quantity: number
  /** Of one piece, before the discount. */
  price: number | string
  discount_percent: number
  /** The rate in percent. */
  vat_amount: number | string
  /** Of the whole line. */
  price_discounted: number | string
  /** What one piece cost, after the discount. */
  unit_price: number
}

/** What a receipt shows of a sale. */
export interface PrintedReceipt {
  id: number
  /** When it was sold. */
  created_at: string
  payment_method: string
  evided_by: { name: string } | null
  client: { id: number | null; name: string | null; email?: string | null }
  items: { name: string; pivot: PrintedLine }[]
  total_price_discounted: number
}

/** What the print page needs. */
export interface PrintableSale {
  is_vat_payer: string
  gym: Gym
  data: Order | Sale
}

export const useReceipts = defineStore('receipts', () => ({
  getReceipts: (): Answer<OpenReceipts> => completed(http.get('api/v2/manager/receipts'), { in_gym: [{ pips: [] }] }),

  getReceipt: ([id]: [id: number]): Answer<{ selected: SaleItem[]; payment_method: string | null }> =>
    completed(http.get(path`api/v2/manager/receipts/${id}`), { selected: [] }),

  storeReceipt: ([client_id]: [clientId: number]): Answer<Messages> =>
    http.post('api/v2/manager/receipts', { client_id }),

  updateReceipt: ([connect_type, id, ticketId, products, payment_method]: [
    connectType: ReceiptConnectType,
    /** The id of the client; for the type "receipt" that of the account itself. */
    id: number,
    /** The membership whose credit pays. */
    ticketId: number | null | undefined,
    products: SaleItem[],
    paymentMethod: string,
  ]): Answer<Messages> =>
    http.put(path`api/v2/manager/receipts/${id}`, {
      connect_type,
      ticket_id: ticketId || -1,
      products,
      payment_method,
    }),

  moveReceipt: ([move_from_id, move_from_type, move_to_id, move_to_type, products]: [
    fromId: number,
    fromType: ReceiptType,
    toId: number,
    toType: 'beep' | 'receipt' | 'receipt_locker',
    products: SaleItem[],
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/receipts/${move_from_id}/move`, {
      move_from_id,
      move_from_type,
      move_to_id,
      move_to_type,
      products,
    }),

  /** Closes an account into a sale: an open one, or what a client inside has taken. */
  deleteReceipt: ([id, print, type, method]: [
    id: number,
    print: boolean,
    type: 'receipt' | 'client',
    paymentMethod?: string | null,
  ]): Answer<Messages & { order: { id: number } }> =>
    http.delete(
      path`api/v2/manager/receipts/${id}?type=${type}` +
        (print ? '&print=1' : '') +
        (method ? path`&payment_method=${method}` : ''),
      { acts: true },
    ),

  searchClients: ([text]: [text: string]): Answer<FoundReceiptClient[]> =>
    http.get(path`api/v2/manager/receipts/clients/search?&query=${text}`),

  getOrderSaleReceipt: ([id, type]: [
    /** The client's id for the latest membership that the client was sold. */
    id: number | string,
    type: PrintedType,
  ]): Answer<PrintableSale> => http.post('api/v2/manager/receipts/order/sale', { id, type }, { changesNothing: true }),
}))
