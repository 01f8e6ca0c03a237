import { defineStore } from 'pinia'
import { http, type Answer } from '@/platform/http'

export const useGymInformationNotices = defineStore('gym-information-notices', () => ({
  /** Marks a one-time notice as dismissed for the whole gym. */
  upsert: ([type]: [type: string]): Answer => http.put('api/v2/owner/gym-information-notices', { type }),
}))
