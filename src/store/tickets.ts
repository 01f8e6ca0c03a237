import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import {
  bodyOf,
  http,
  keysOf,
  path,
  withPoint,
  type Answer,
  type Messages,
  type Option,
  type Values,
} from '@/platform/http'
import type { Category } from './categories'
import type { TicketType } from './client-tickets'
import { salesFilter, type SalesRange, type SalesVisibility } from './orders'
import type { Product } from './products'
import type { Sale } from './sales'
import type { TicketMembership } from './ticket-memberships'
import type { TicketRule } from './ticket-rules'

/** Whether and how clients charge a membership by card themselves. */
type CardPayment = 'allowed_self_charge' | 'allowed' | 'allowed_only_charged_once' | 'allowed_only_for_blank_account'

/** The fields of a template that are the same when it is read and saved. */
interface TicketTerms {
  name: string
  type: TicketType
  /** Days, entries or money; -1 to -4 is an automatic validity of a month up to a year. */
  credit: number | string
  expiration_days: number | string | null
  /** The cabin that an entry leads to. */
  trigger: 'sauna' | 'solarium' | null
  locker_group_id: number | '' | null
  /** With VAT. */
  price: number | string
  card_payment: CardPayment | null
  /** The VAT rate in percent. */
  tax: number | null
  /** The barcode. */
  identification: string | null
  /** Warns staff of a price that was set by hand. */
  show_manual: boolean | number | null
  products_mandatory: boolean | number
  /** An entry counts only once. */
  one_time: boolean | number | null
  is_hidden: boolean | number | null
  sync_dotypos: boolean | number
  recurring_payment: 'allowed' | 'mandatory' | null
}

/** A kind of membership that the gym sells. */
export interface TicketTemplate extends TicketTerms {
  id: number
  /** Another gym of the franchise may own it. */
  gym_id: number
  /** The code of the automatic validity, and its name. */
  charge_modifier: number | null
  charge_modifier_text: 'monthly' | 'quarterly' | 'half_year' | 'yearly' | null
  /** How many months one charge covers when it is paid in instalments. */
  charge_modifier_months: number | null
  price_without_vat: number | string
  locker_group: Option | null
  dotypos_foreign_id: string | null
  /** Set when the whole franchise accepts it. */
  franchise_id: number | null
  rules: Option[]
  categories: Pick<Category, 'id' | 'name'>[]
  /** The ids of its products. */
  products: number[]
  products_original: { id: number; automatic: boolean | number }[]
  /** A list, as JSON. */
  restrictions: string | null
  /** How many clients have one now, and ever had. */
  issued_active: number
  issued_total: number
  membership: TicketMembership | null
  ticket_membership_id: number | null
}

export interface TicketTemplateBody extends TicketTerms {
  /** A new template leaves them out as long as nobody has chosen any. */
  rules: number[] | undefined
  /** The automatic ones are sold with every use. */
  products: { id: number; automatic: boolean }[]
  franchise: boolean | number
  restrictions: string[] | null
  categories: number[]
}

const firstKeys = [
  'name',
  'type',
  'credit',
  'expiration_days',
  'trigger',
  'locker_group_id',
  'price',
  'card_payment',
  'tax',
  'identification',
  'show_manual',
  'products_mandatory',
  'one_time',
] as const satisfies (keyof TicketTemplateBody)[]
const lastKeys = [
  'sync_dotypos',
  'rules',
  'products',
  'franchise',
  'restrictions',
  'recurring_payment',
  'categories',
] as const satisfies (keyof TicketTemplateBody)[]

/** A new template can't be hidden yet. */
export const newTicketKeys = keysOf<Omit<TicketTemplateBody, 'is_hidden'>>()([...firstKeys, ...lastKeys])
export const ticketKeys = keysOf<TicketTemplateBody>()([...firstKeys, 'is_hidden', ...lastKeys])

/** These are sent as null when they are off. */
const switches = ['trigger', 'card_payment', 'show_manual', 'one_time', 'is_hidden']

function templateBody(keys: readonly string[], values: readonly unknown[]) {
  const body = bodyOf(keys, values)
  for (const key of switches) if (key in body) body[key] ||= null
  return { ...body, credit: withPoint(body.credit), price: withPoint(body.price) }
}

export const useTickets = defineStore('tickets', () => ({
  getTickets: ([withHidden]: [withHidden: boolean]): Answer<{
    tickets: TicketTemplate[]
    ticket_rules: TicketRule[]
    products: Product[]
    locker_groups: Option[]
    latest_ticket: TicketTemplate | null
  }> => http.get(`api/v2/manager/tickets${withHidden ? '?with_hidden=1' : ''}`),

  getTicketsList: (): Answer<{ tickets: TicketTemplate[] }> => http.get('api/v2/manager/tickets/list'),

  /** The templates that can be charged now. */
  getTicketsSidebar: (): Answer<{ tickets: TicketTemplate[] }> => http.get('api/v2/manager/tickets/sidebar'),

  /** How many were sold on each of the last 15 days. */
  getBasicStats: (): Answer<{ stats: number[] }> => http.get('api/v2/owner/tickets/stats/basic'),

  getTicketsSales: ([from, to, staffId, methods, no_sale_evidence, per_page, page]: [
    dateFrom: string,
    dateTo: string,
    staffId: number | null | undefined,
    paymentMethods: string[] | undefined,
    visibility: SalesVisibility | undefined,
    perPage: number,
    page: number,
  ]): Answer<{ sales: Sale[]; total: number; total_items: number }> =>
    http.post(
      path`api/v2/manager/tickets/sales?page=${page}`,
      {
        ...salesFilter(from, to, staffId, methods),
        no_sale_evidence,
        per_page,
      },
      { changesNothing: true },
    ),

  exportTicketSales: (range: SalesRange): Answer<Blob> =>
    download('quoted', http.post('api/v2/owner/tickets/sales/download', salesFilter(...range), bytes)),

  /** The sales summed by VAT rate. */
  exportTotalVat: (range: SalesRange): Answer<Blob> =>
    download('quoted', http.post('api/v2/owner/tickets/sales/total-vat/download', salesFilter(...range), bytes)),

  storeTicket: (values: Values<TicketTemplateBody, typeof newTicketKeys>): Answer<Messages> =>
    http.post('api/v2/owner/tickets', templateBody(newTicketKeys, values)),

  updateTicket: ([id, ...values]: [id: number, ...Values<TicketTemplateBody, typeof ticketKeys>]): Answer<Messages> =>
    http.put(path`api/v2/owner/tickets/${id}`, templateBody(ticketKeys, values)),

  reorder: ([items]: [items: TicketTemplate[]]): Answer<Messages> =>
    http.post('api/v2/owner/tickets/reorder', { items }, { harmless: true }),

  delete: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/tickets/${id}`),
}))
