import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'
import type { ProductLine } from './client-activities'

/** What happens when the card is read. */
export type SpecialCardAction = 'pip:man' | 'pip:woman' | 'lock_point:master' | 'lock_point:entry'

/** A card that belongs to the gym, not to a client. */
export interface SpecialCard {
  id: number
  name: string
  /** The chip. */
  uuid: string
  action: SpecialCardAction
  /**
   * A locker group's id, or what an entry asks for: "products_or_multisport", "products_only", "multisport_only" or
   * "open".
   */
  options: number | string | null
  /** The ids of the products that are sold with each entry. */
  mandatory_products: number[]
}

type EntryMethod = 'products' | 'multisport' | 'manual' | 'lock_point'

/** A check-in or check-out with a card of the gym. */
export interface SpecialCardEntry {
  id: number
  /** 1 is in. */
  inout: number
  special_card: { name: string } | null
  method: EntryMethod
  data: { multisport_identifier?: string | null; order_ids?: number[] | null } | null
  /** Its open account. */
  receipt: { id: number } | null
  link: unknown
  /** The check-out that belongs to a check-in, or the other way round. */
  linked: { inout: number; created_at: string; method: EntryMethod } | null
  created_at: string
}

type Options = SpecialCard['options']

export const useSpecialCards = defineStore('special-cards', () => ({
  getSpecialCards: (): Answer<{ special_cards: SpecialCard[] }> =>
    completed(http.get('api/v2/owner/special-cards'), { special_cards: [{ mandatory_products: [] }] }),

  storeSpecialCard: ([name, uuid, action, options, mandatory_products]: [
    name: string,
    uuid: string,
    action: SpecialCardAction | '',
    options: Options,
    mandatoryProducts: number[],
  ]): Answer<Messages> => http.post('api/v2/owner/special-cards', { name, uuid, action, options, mandatory_products }),

  updateSpecialCard: ([id, name, action, options, mandatory_products]: [
    id: number,
    name: string,
    action: SpecialCardAction | '',
    options: Options,
    mandatoryProducts: number[],
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/special-cards/${id}`, { name, action, options, mandatory_products }),

  deleteSpecialCard: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/special-cards/${id}`),

  getSpecialCardsEntries: ([date]: [date: string]): Answer<{ special_card_entries: SpecialCardEntry[] }> =>
    http.get(path`api/v2/manager/special-card-entries/${date}`),

  // ---- An entry card at the desk ----

  /** The status is "open" while nobody uses the card. */
  getSpecialCardStatus: ([id]: [id: number]): Answer<{
    special_card: SpecialCard & { entries: { receipt: { id: number; products: ProductLine[] } | null }[] }
    status: string
  }> =>
    completed(http.get(path`api/v2/manager/special-cards/${id}/status`), {
      special_card: { mandatory_products: [], entries: [] },
    }),

  /** Lets somebody in; `data` is the account of the entry. `refusalCodeOf` tells why MultiSport refuses a card. */
  unlockAndHandle: ([id, products, type, multisport_service_uuid, multisport_card_number]: [
    id: number,
    productIds: number[] | null,
    type: 'products' | 'multisport',
    serviceUuid: string | null,
    cardNumber: string | null,
  ]): Answer<{ data: { id: number } | null }> =>
    http.post(path`api/v2/manager/special-cards/${id}/unlock-and-handle`, {
      products,
      multisport_service_uuid,
      multisport_card_number,
      type,
    }),

  release: ([id]: [id: number]): Answer =>
    http.get(path`api/v2/manager/special-cards/${id}/release`, { acts: true, harmless: true }),
}))
