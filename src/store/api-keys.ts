import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

export const useApiKeys = defineStore('api-keys', () => ({
  /** Makes a lock point. Its key is in this answer only: a lost one is replaced, never read again. */
  storeApiKey: ([name, type]: [name: string, type: 'lock-points']): Answer<{ plain_text_token: string }> =>
    http.post('api/v2/owner/api-keys', { name, type }),

  /** Deletes a lock point with its key. */
  removeApiKey: ([lockPointId]: [lockPointId: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/lock-points/${lockPointId}`),
}))
