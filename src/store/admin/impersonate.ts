import { defineStore } from 'pinia'
import { http, type Answer } from '@/platform/http'

export const useAdminImpersonate = defineStore('admin/impersonate', () => ({
  /** From the next page load on the operator works as somebody else. Screens call it within the session's `become`. */
  impersonate: ([type, id, as]: [type: 'gym', id: number, as: 'owner']): Answer =>
    http.post('api/v2/admin/impersonate/start', { type, id, as }, { changesPerson: true }),
}))
