import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** A device at which receipts are printed. */
export interface DotyposBranch {
  id: number
  name: string
}

/** The gym's cloud at the point of sale. */
export interface DotyposConnection {
  id: number
  cloud_id: string
  eet_subject_name: string | null
  branches: DotyposBranch[]
  categories: { name: string }[]
}

export const useDotypos = defineStore('dotypos', () => ({
  getDotyposData: (): Answer<{
    gym: { uuid: string; dotypos_connect: DotyposConnection | null }
    /** The signed-in person's own choice. */
    account_connectable?: { dotypos_branch_id: number | string | null } | null
    available_dotypos_branches: DotyposBranch[]
  }> => http.get('api/v2/owner/dotypos'),

  /** The person goes on at the website of the point of sale. It leads back here with a token and the cloud's id. */
  startOnboarding: (): Answer<{ redirect: string }> =>
    http.post('api/v2/owner/dotypos/onboarding/start', undefined, { harmless: true }),

  finishOnboarding: ([gymUuid, token, cloudid]: [
    gymUuid: string,
    token: string | undefined,
    cloudId: string,
  ]): Answer<Messages> => http.post(path`api/v2/owner/dotypos/${gymUuid}/onboarding/finish`, { token, cloudid }),

  /** The service fetches the branches from the point of sale again. */
  synchronizeDotyposData: (): Answer<Messages> =>
    http.get('api/v2/owner/dotypos/branches/synchronize', { acts: true, harmless: true }),

  changePreferredBranch: ([dotypos_branch_id]: [branchId: number]): Answer<Messages> =>
    http.put('api/v2/owner/dotypos/branches/preferred', { dotypos_branch_id }),

  unlinkDotypos: ([connectionId]: [connectionId: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/dotypos/${connectionId}`),

  printDotyposReceiptByDotypayPayment: ([dotypay_payment_id]: [paymentId: number]): Answer<Messages> =>
    http.post('api/v2/manager/dotypos/print-by-dotypay-payment', { dotypay_payment_id }),

  printReceiptBySellable: ([sellable_type, sellable_id]: [type: 'order', id: number]): Answer<Messages> =>
    http.post('api/v2/manager/dotypos/print-by-sellable', { sellable_type, sellable_id }),
}))
