import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { Client } from './clients'
import type { Product } from './products'

/** How a membership from a template is paid in instalments. */
export interface TicketMembership {
  id: number
  /** On the first of the month, or on the day of the charge. */
  recurring_interval_type: 'month_first_day' | 'month_same_day'
  payment_type: 'mixed' | 'online_payment' | 'manual'
  allow: 'payment_in_advance'[] | null
  interval_type: 'monthly' | 'quarterly' | 'half_yearly'
}

/** An instalment of a client's membership. */
export interface MembershipPayment {
  id: number
  client_id: number
  ticket_id: number
  identifier: string
  /** When it is due. */
  payment_at: string
  paid_at: string | null
  amount: number | string
  status: 'created' | 'paid' | 'retry_failed' | 'failed'
  /** How often a card was tried. */
  tries: number
  /** What paid it: the name holds "Order" for a sale, "Payment" for an online payment. */
  payable_type: string | null
  /** The product that stands for the membership in a sale. */
  base_ticket: { product: Product } | null
}

type Settings = [
  recurringIntervalType: TicketMembership['recurring_interval_type'],
  paymentType: TicketMembership['payment_type'],
  allow: TicketMembership['allow'] | false,
  intervalType: TicketMembership['interval_type'],
]

const settingsBody = ([recurring_interval_type, payment_type, allow, interval_type]: Settings) => ({
  recurring_interval_type,
  payment_type,
  allow: allow || null,
  interval_type,
})

/** With empty texts the service sorts in its own order, and ascending. */
type Sorting = [sortBy: string, descending: 'true' | '']

export const useTicketMemberships = defineStore('ticket-memberships', () => ({
  getClientPayments: ([clientId, page, per_page, sort_by, sort_desc]: [
    clientId: number | string,
    page: number,
    perPage: number,
    ...Sorting,
  ]): Answer<{
    payments: { data: MembershipPayment[]; total: number }
    client: Client
    /** The one that is due today. */
    current_day_payment: MembershipPayment | null
  }> =>
    http.get(path`api/v2/owner/clients/${clientId}/membership-payments?page=${page}`, {
      params: { per_page, sort_by, sort_desc },
    }),

  getMembershipPayments: ([page, per_page, sort_by, sort_desc, date_from, date_to]: [
    page: number,
    perPage: number,
    ...Sorting,
    dateFrom: string | null,
    dateTo: string | null,
  ]): Answer<{
    payments: { data: MembershipPayment[]; total: number }
    global_stats: {
      total_payments_amount: number
      total_due_payments_amount: number
      total_paid_payments_amount: number
    }
  }> =>
    http.get(path`api/v2/owner/membership-payments?page=${page}`, {
      params: { per_page, sort_by, sort_desc, date_from, date_to },
    }),

  storeTicketMembership: ([templateId, ...settings]: [templateId: number, ...Settings]): Answer<Messages> =>
    http.post(path`api/v2/owner/tickets/${templateId}/memberships`, settingsBody(settings)),

  updateTicketMembership: ([templateId, id, ...settings]: [
    templateId: number,
    id: number,
    ...Settings,
  ]): Answer<Messages> => http.put(path`api/v2/owner/tickets/${templateId}/memberships/${id}`, settingsBody(settings)),

  updatePayment: ([clientId, id, parameter, value]: [
    clientId: number | string,
    id: number,
    parameter: 'payment_at' | 'amount',
    value: string | number,
  ]): Answer<Messages> =>
    http.put(path`api/v2/owner/clients/${clientId}/membership-payments/${id}/update-payment`, { parameter, value }),

  deleteTicketMembership: ([templateId, id]: [templateId: number, id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/tickets/${templateId}/memberships/${id}`),
}))
