import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** Something that a client bought during a visit. */
export interface ProductLine {
  name: string
  /** Without a count it is one piece. */
  count?: number | null
  price: number | string
  /** In whole percent. */
  discount?: number | null
}

/** What an event or a reservation took from a membership, or gave back to it. */
interface TicketChange {
  ticket_id: number | null
  ticket_change: number | string | null
  ticket_name: string | null
}

interface ReservationData extends TicketChange {
  reservable_name: string
  times: { time_from: string; time_to: string; price: number | string }[]
}

interface OnlinePaymentData {
  type?: string | null
  name: string
  amount: number | string
  currency: string
}

/** The details of each kind of activity. */
export interface ActivityData {
  pip: {
    paid: boolean
    pip_id: number
    /** Set on a check-out. */
    pip_link: number | null
    ticket: string | null
    /** The membership is active in another gym of the franchise. */
    foreign_ticket: boolean
    locker_number: number | null
    ticket_only_check: boolean
    products: ProductLine[] | null
    rewards: string[] | null
  }
  'ticket:charge': { template_name: string; expires_at: string | null }
  'ticket:change': {
    ticket_name: string
    ticket_credit_from: number | string
    ticket_credit_to: number | string
    /** The franchise's branch that made the change. */
    on_behalf_of: string | null
    rules: { name: string }[] | null
    info: string | null
  }
  'ticket:expired': { ticket_name: string }
  'ticket:activated': { ticket_name: string }
  'ticket:paused': { ticket_name: string; activates_at: string }
  'ticket:moved': {
    ticket_name: string
    /** "from": the membership left this client. */
    direction: 'from' | 'to'
    client_id: number
    client_name: string
    ticket_credit: number | string
  }
  'ticket:shared': { ticket_name: string; client_id: number; client_name: string }
  'ticket:removed': { ticket_name: string; ticket_credit: number | string | null }
  /** Card numbers, or chip identifiers. */
  'card:change': { from: string | null; to: string }
  arrear: { arrear: number | string; paid: boolean }
  'event:signup': TicketChange & { event_name: string; event_info: string | null; backup: boolean }
  'event:signout': TicketChange & { event_name: string; event_info: string | null }
  'locker:change': { group_name?: string; locker_name?: string; from: number; to: number }
  products: { products: ProductLine[] }
  'reservation:create': ReservationData
  'reservation:change': ReservationData
  'reservation:cancel': ReservationData
  'online_payment:create': OnlinePaymentData
  'online_payment:refund': OnlinePaymentData
}

/** One entry of a client's timeline; `action` tells what its `data` holds. */
export type ClientActivity = {
  [Action in keyof ActivityData]: {
    id: number
    action: Action
    data: ActivityData[Action]
    created_at: string
    /** A name when `logged_by_id` is set, else a kind of account. */
    logged_by: string | null
    logged_by_id: number | null
    /** Only in lists of many clients. */
    client?: { id: number; user: { name: string } | null }
  }
}[keyof ActivityData]

export const useClientActivities = defineStore('client-activities', () => ({
  markArrearAsResolved: ([activityId]: [activityId: number]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/activities/${activityId}/arrear/resolve`),
}))
