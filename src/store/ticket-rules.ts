import { defineStore } from 'pinia'
import { bodyOf, http, keysOf, path, type Answer, type Messages, type Option, type Values } from '@/platform/http'
import type { TicketType } from './client-tickets'

/** A ticket rule as it is saved: when it applies, and what it does to an entry. */
export interface TicketRuleBody {
  name: string
  /** "manual" blocks the entry. */
  type: string | null
  /** The rule applies to every template of a type. */
  global: boolean | number
  global_ticket_type: TicketType
  time_type: 'minutes' | 'hours'
  /** Minutes, or times of the day as "HH:mm". */
  time_start: number | string
  time_end: number | string
  cost_type: 'current' | 'credit' | 'block'
  /** "edit" adds `cost` to the value, "set" replaces the value with it. */
  cost_action: 'edit' | 'set'
  cost: number | string
}

export interface TicketRule extends TicketRuleBody {
  id: number
  /** The templates that have it. */
  tickets: Option[]
}

export const ticketRuleKeys = keysOf<TicketRuleBody>()([
  'name',
  'type',
  'global',
  'global_ticket_type',
  'time_type',
  'time_start',
  'time_end',
  'cost_type',
  'cost_action',
  'cost',
])
type TicketRuleValues = Values<TicketRuleBody, typeof ticketRuleKeys>

export const useTicketRules = defineStore('ticket-rules', () => ({
  getTicketRules: (): Answer<{ ticket_rules: TicketRule[] }> => http.get('api/v2/owner/ticket-rules'),

  storeTicketRule: (values: TicketRuleValues): Answer<Messages> =>
    http.post('api/v2/owner/ticket-rules', bodyOf(ticketRuleKeys, values)),

  updateTicketRule: ([id, ...values]: [id: number, ...TicketRuleValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/ticket-rules/${id}`, bodyOf(ticketRuleKeys, values)),

  delete: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/ticket-rules/${id}`),
}))
