/*
 * Lists, creates, renames and deletes franchises. Each action takes its arguments as one tuple and
 * hands back the answer of its request. The list isn't kept here, so a caller has to fetch it
 * again after a change.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** Gyms of one chain. */
export interface Franchise {
  id: number
  name: string
}

export const useAdminFranchises = defineStore('admin/franchises', () => ({
  getFranchises: (): Answer<{ franchises: Franchise[] }> => http.get('api/v2/admin/franchises'),

  storeFranchise: ([name]: [name: string]): Answer<Messages> => http.post('api/v2/admin/franchises', { name }),

  updateFranchise: ([id, name]: [id: number, name: string]): Answer<Messages> =>
    http.put(path`api/v2/admin/franchises/${id}`, { name }),

  deleteFranchise: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/admin/franchises/${id}`),
}))
