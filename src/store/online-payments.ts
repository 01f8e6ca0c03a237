import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import { bodyOf, completed, http, keysOf, path, type Answer, type Messages, type Values } from '@/platform/http'
import { companyKeys, type Company, type CompanyBody } from './gyms'

/** What a payment was for. */
export type RefundableType = 'event' | 'reservation' | 'ticket'

export interface RefundRule {
  type: RefundableType
  /** The percentage of the price that was paid. */
  refund_percentage: number | string
  deadline_minutes: number | null
}

/** The rules of the payment gateway, or those for bookings paid with a membership. */
export type RefundRuleSet = 'stripe' | 'ticket'

/** The values that change the refund rules. For the set "ticket" there are only the first two. */
export interface RefundSettings extends CompanyBody {
  refundable: RefundRuleSet
  refund_rules: RefundRule[]
  /** "1" or "0". */
  generate_stripe_documents: string
}

export const refundSettingsKeys = keysOf<RefundSettings>()([
  'refundable',
  'refund_rules',
  'generate_stripe_documents',
  ...companyKeys,
])
type RefundSettingsValues = Values<RefundSettings, typeof refundSettingsKeys>

export interface ComgateConnection {
  id: number
  merchant_id: string
  merchant_secret: string
}

/** A card payment. Amounts are in hundredths, times in seconds. */
export interface StripeCharge {
  id: string
  amount: number
  amount_refunded: number
  currency: string
  status: 'succeeded' | 'failed'
  created: number
  refunds?: { data: object[] } | null
  metadata: { name: string; email: string | null; type: string; description: string }
  balance_transaction?: { fee: number; net: number; currency: string } | null
}

/** A payment whose amounts are in the gym's currency. */
export interface ComgatePayment {
  id: number
  /** Set when a recurring payment has made this one automatically. */
  comgate_payment_id: number | null
  customer_name: string
  customer_email: string | null
  created_at: string
  /** Later payments follow automatically. */
  recurring: boolean | number
  /** "PAID"; anything else has failed. */
  comgate_status: string
  /** Contains "refunded" once something was given back. */
  status_text: string | null
  amount: number | string
  amount_refunded: number | string
  /** A class path that contains "Ticket" or "MembershipPayment". */
  chargeable_type: string
  product_name: string
  comgate_payment_url: string | null
}

export type ComgateFilter = 'all' | 'recurring_active' | 'recurring'

/** An invoice, or a credit note. */
export interface OnlinePaymentDocument {
  id: number
  number: string
}

export interface OnlinePaymentAnswer {
  charge: StripeCharge
  invoice: (OnlinePaymentDocument & { credit_notes: OnlinePaymentDocument[] }) | null
  /** "1" or "0". */
  generate_stripe_documents: string
}

export const useOnlinePayments = defineStore('online-payments', () => ({
  // ---- Connections and settings ----

  /** Leads to the payment gateway, or says that nothing is left to do there. */
  startOnboarding: (): Answer<{ success: boolean; redirect_url?: string } & Messages> =>
    http.post('api/v2/owner/payment-gateway/onboarding/start', undefined, { harmless: true }),

  getComgateConnect: (): Answer<{ comgate_connect?: ComgateConnection | null }> =>
    http.get('api/v2/owner/payment-gateway/comgate/connect'),

  upsertComgateConnect: ([merchant_id, merchant_secret]: [
    merchantId: string,
    merchantSecret: string,
  ]): Answer<Messages> => http.put('api/v2/owner/payment-gateway/comgate/connect', { merchant_id, merchant_secret }),

  /** Only the set "stripe" has the documents and their company. */
  getStripeRefundRules: ([refundable]: [refundable: RefundRuleSet]): Answer<{
    stripe_refund_rules?: Partial<Record<RefundableType, RefundRule[]>> | null
    generate_stripe_documents?: string
    stripe_billing_company?: Company | null
  }> => http.get(path`api/v2/owner/settings/online-payments/refund-rules/${refundable}`),

  updateStripeRefundRules: (
    values: RefundSettingsValues | [refundable: 'ticket', rules: RefundRule[]],
  ): Answer<Messages> =>
    http.put('api/v2/owner/settings/online-payments/refund-rules', bodyOf(refundSettingsKeys, values)),

  // ---- Stripe ----

  /** Loads the charges after a given one, or before it if `next` is null. */
  getOnlinePayments: ([next, stepping_charge, items_per_page = 20]: [
    next: 1 | null,
    steppingCharge: string | null,
    itemsPerPage?: number,
  ]): Answer<{ charges: StripeCharge[]; has_more: boolean }> =>
    completed(http.get('api/v2/owner/online-payments/loader', { params: { next, stepping_charge, items_per_page } }), {
      charges: [{ metadata: { name: '-' } }],
    }),

  getOnlinePayment: ([id]: [chargeId: string]): Answer<OnlinePaymentAnswer> =>
    completed(http.get(path`api/v2/owner/online-payments/${id}`), { charge: { metadata: { name: '-' } } }),

  refundPayment: ([id, refund_amount]: [chargeId: string, amount: number | string]): Answer<Messages> =>
    http.post(path`api/v2/owner/online-payments/${id}/refund`, { refund_amount }),

  generateInvoice: ([id, sendsEmail]: [chargeId: string, sendsEmail: boolean]): Answer<Messages> =>
    http.post(path`api/v2/owner/online-payments/${id}/invoices/generate`, { send_email: sendsEmail ? 1 : 0 }),

  // ---- Comgate ----

  getComgatePayments: ([perPage, page, filter]: [perPage: number, page: number, filter: ComgateFilter]): Answer<{
    comgate_payments: { data: ComgatePayment[]; total: number }
  }> => http.get(path`api/v2/owner/online-payments/comgate?per_page=${perPage}&page=${page}&filter=${filter}`),

  refundComgatePayment: ([id, refund_amount]: [id: number, amount: number | string]): Answer<Messages> =>
    http.post(path`api/v2/owner/online-payments/comgate/${id}/refund`, { refund_amount }),

  comgateConnectedDocuments: ([id]: [id: number]): Answer<{ connected_documents: OnlinePaymentDocument[] }> =>
    http.get(path`api/v2/owner/online-payments/comgate/${id}/connected-documents`),

  // ---- Documents ----

  downloadDocument: ([id]: [id: number]): Answer<Blob> =>
    download('after filename=', http.get(path`api/v2/owner/online-payments/documents/${id}/download`, bytes)),

  /** The documents of online payments, or those of the gym's own sales. */
  downloadDocuments: ([date_from, date_to, type]: [
    dateFrom: string,
    dateTo: string,
    type: 'payment_gateway' | 'internal',
  ]): Answer<Blob> =>
    download(
      'after filename=',
      http.post('api/v2/owner/online-payments/documents/range/download', { date_from, date_to, type }, bytes),
    ),

  destroyOnlinePaymentDocument: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/online-payments/documents/${id}`),
}))
