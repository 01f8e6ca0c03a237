/*
 * Lists what a client owes, changes a single attribute of a debt and deletes debts. The paths
 * contain the client's id as well as the debt's, so a caller needs both for a change.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** What a client owes. */
export interface Arrear {
  id: number
  /** What the client owes it for. */
  title: string
  /**
   * May be a text, so convert it before adding up: `'5' + 3` would give "53".
   */
  amount: number | string
  /** Empty while it is owed. */
  paid_at: string | null
  note: string | null
}

/**
 * Ties each name to its kind of value, so that `['paid', 'yes']` doesn't compile. Setting both
 * attributes takes two calls.
 */
type ArrearChange = [name: 'note', value: string] | [name: 'paid', value: 0 | 1]

export const useArrears = defineStore('arrears', () => ({
  getArrears: ([clientId]: [clientId: number]): Answer<{ arrears: Arrear[] }> =>
    http.get(path`api/v2/manager/clients/${clientId}/arrears`),

  updateArrear: ([clientId, arrearId, attr_name, attr_value]: [
    clientId: number,
    arrearId: number,
    ...change: ArrearChange,
  ]): Answer<Messages> =>
    http.put(path`api/v2/manager/clients/${clientId}/arrears/${arrearId}`, { attr_name, attr_value }),

  deleteArrear: ([clientId, arrearId]: [clientId: number, arrearId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${clientId}/arrears/${arrearId}`),
}))
