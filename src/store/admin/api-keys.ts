import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** What is known of a machine's key. The key itself is shown only once, when it is made. */
export interface ApiKey {
  id: number
  name: string
  last_used_at: string | null
  permissions: string
}

export const useAdminApiKeys = defineStore('admin/api-keys', () => ({
  getApiKeys: (): Answer<{ api_keys: ApiKey[] }> => http.get('api/v2/admin/api-keys'),

  /** The key is in this answer only. */
  storeApiKey: ([type]: [type: 'lockpoint-server']): Answer<{ plain_text_token: string }> =>
    http.post('api/v2/admin/api-keys', { type }),

  destroyApiKey: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/admin/api-keys/${id}`),
}))
