import { defineStore } from 'pinia'
import { computed } from 'vue'
import { http, path, type Answer, type Messages } from '@/platform/http'
import { t } from '@/platform/texts'
import { ofGym } from './index'
import type { DotypayPayment } from './orders'

/** A card terminal; its name is the `poi_id`. */
export interface DotypayTerminal {
  id: number
  poi_id: string
  default_terminal: boolean | number
}

/** The gym's connection to the cloud of its terminals. */
export interface DotypayConnection {
  id: number
  cloud_identifier: string
  api_key: string
  /** What the terminals take. */
  payment_methods: string[]
}

/** What the terminal says of itself, or why it can't be asked. */
export type DotypayTerminalStatus =
  | {
      GlobalStatus: 'OK' | 'Busy' | 'Maintenance' | 'Unreachable'
      PrinterStatusType: 'OK' | 'PaperLow' | 'NoPaper' | 'PaperJam' | 'OutOfOrder'
    }
  | 'terminal_mismatch'
  | 'incorrect_configuration'
  | 'connection_error'

export const useDotypay = defineStore('dotypay', () => {
  // Nobody may be charged on the terminal of another gym.
  const terminals = ofGym<DotypayTerminal[]>([])
  /** True while the terminals are being loaded: nobody knows yet whether there are any. */
  const areTerminalsAwaited = ofGym(false)
  const haveTerminalsFailed = ofGym(false)
  /** Null while the gym has no terminals. */
  const dotypayConnect = ofGym<Pick<DotypayConnection, 'payment_methods'> | null>(null)
  const dotypayStatus = ofGym<DotypayTerminalStatus | 'loading'>('loading')

  return {
    terminals,
    areTerminalsAwaited,
    haveTerminalsFailed,
    /** The terminals, and the choice to start no payment on any of them. */
    terminalsWithNull: computed(() => [
      { id: null, poi_id: t('do_not_initialize_payment'), default_terminal: false },
      ...terminals.value,
    ]),
    dotypayConnect,
    dotypayStatus,

    // ---- The gym's connection ----

    getDotypayData: (): Answer<{ dotypay_connect?: DotypayConnection | null; dotypay_terminals: DotypayTerminal[] }> =>
      http.get('api/v2/owner/dotypay'),

    setDotypayConnect: ([api_key, cloud_identifier, payment_methods]: [
      apiKey: string,
      cloudIdentifier: string,
      paymentMethods: string[],
    ]): Answer<Messages> => http.post('api/v2/owner/dotypay', { api_key, cloud_identifier, payment_methods }),

    unlinkDotypay: ([connectionId]: [connectionId: number]): Answer<Messages> =>
      http.delete(path`api/v2/owner/dotypay/${connectionId}`),

    synchronizeDotypayTerminals: (): Answer<Messages> =>
      http.post('api/v2/owner/dotypay/terminals/synchronize', undefined, { harmless: true }),

    setDefaultTerminal: ([terminal_id]: [terminalId: number]): Answer<Messages> =>
      http.put('api/v2/owner/dotypay/terminals/default', { terminal_id }),

    // ---- The terminals as all staff use them ----

    /** The payment methods are null while the gym has no connection. */
    getDotypayTerminals: (): Answer<{ terminals: DotypayTerminal[]; payment_methods: string[] | null }> =>
      http.get('api/v2/manager/dotypay/terminals'),

    diagnoseConnectedTerminal: (): Answer<{ status: DotypayTerminalStatus }> =>
      http.get('api/v2/manager/dotypay/terminals/diagnose'),

    /** The contents of the service's access token for the terminals. Their maker's support may ask for them. */
    checkJWTToken: (): Answer<{ payload?: Record<string, unknown> | null }> =>
      http.get('api/v2/manager/dotypay/jwt/check'),

    // ---- Payments ----

    getLatestPayments: (): Answer<{ latest_payments: DotypayPayment[] }> =>
      http.get('api/v2/manager/dotypay/payments/latest'),

    /** The terminal's own answer, once there is one; the result code 0 is a success. */
    getDotypayPayment: ([id]: [id: number]): Answer<{
      payment_info?: { SaleToPOIResponse?: { TransactionStatusResponse?: { ResultCode: number } } } | null
    }> => http.get(path`api/v2/manager/dotypay/payments/${id}`),

    /** Sends a payment to the terminal once more. */
    initiatePayment: ([id]: [id: number]): Answer<Messages> => http.post(path`api/v2/manager/dotypay/payments/${id}`),

    cancelPayment: ([id]: [id: number]): Answer<Messages> =>
      http.post(path`api/v2/manager/dotypay/payments/${id}/cancel`),

    changePaymentStatus: ([id, status]: [id: number, status: 'paid' | 'failed']): Answer<Messages> =>
      http.post(path`api/v2/manager/dotypay/payments/${id}/status`, { status }),
  }
})
