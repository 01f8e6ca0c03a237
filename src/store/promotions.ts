/*
 * Lists, creates, changes and deletes promotions over HTTP, keeping no state, so a list fetched
 * earlier doesn't show later changes until it is fetched again.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** "default" ones show in the members' app, "presentation" ones on the kiosk screen. */
export type PromotionType = 'default' | 'presentation'

export interface Promotion {
  id: number
  title: string
  text: string
  /** Where its button leads. */
  action_url: string | null
  type: PromotionType
}

/**
 * Title and text are both strings, so swapping them still compiles.
 */
type PromotionValues = [title: string, text: string, actionUrl: string | null, type: PromotionType]

export const usePromotions = defineStore('promotions', () => ({
  // One call asks for one type: "presentation" requests `promotions?type=presentation`.
  getPromotions: ([type]: [type: PromotionType]): Answer<{ promotions: Promotion[] }> =>
    http.get(path`api/v2/owner/promotions?type=${type}`),

  storePromotion: ([title, text, action_url, type]: PromotionValues): Answer<Messages> =>
    http.post('api/v2/owner/promotions', { title, text, action_url, type }),

  // The id goes into the path only; unchanged values must be passed too.
  updatePromotion: ([id, title, text, action_url, type]: [id: number, ...PromotionValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/promotions/${id}`, { title, text, action_url, type }),

  deletePromotion: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/promotions/${id}`),
}))
