/*
 * Reads terminal payments and daily closings from the service, and asks for a payment to be
 * repeated. It holds no state, so callers keep the answers themselves.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { WordlinePayment } from './orders'

/** The terminal's sums of a day. */
export type WordlineDailyClosing = Pick<WordlinePayment, 'id' | 'created_at' | 'print_data'>

export const useWordline = defineStore('wordline', () => ({
  getPayment: ([id]: [id: number]): Answer<{ wordline_payment?: WordlinePayment | null }> =>
    http.get(path`api/v2/manager/wordline-payments/${id}`),

  // The dates travel in a POST body although this only reads, which `changesNothing` tells the
  // http layer.
  getDailyClosings: ([date_from, date_to]: [dateFrom: string, dateTo: string]): Answer<{
    daily_closings: WordlineDailyClosing[]
  }> => http.post('api/v2/manager/wordline-payments/daily-closings', { date_from, date_to }, { changesNothing: true }),

  /** Sends a payment to the terminal once more. */
  repeatPayment: ([id]: [id: number]): Answer<Messages> =>
    http.post(path`api/v2/manager/wordline-payments/${id}/repeat`),
}))
