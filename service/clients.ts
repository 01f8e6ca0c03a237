import type { SaleItem } from './products'

export type TicketType = 'period' | 'enters' | 'credit'

/** A kind of membership that the gym sells. */
export interface Template {
  id: number
  name: string
  type: TicketType
  /** Days, entries or money; -1 to -4 stand for a number of months, see `automaticMonths`. */
  credit: number
  /** What one entry costs of the credit. */
  cost: number
  price: number
  tax: number
  expiration_days: number
  is_hidden: number | null
  [field: string]: unknown
}

/** A membership that a client holds. */
export interface Ticket {
  id: number
  client_id: number
  gym_id: number
  name: string
  type: TicketType
  /** The days that are left of a period. Otherwise money, also when the membership is a pass of entries. */
  credit: number
  full_credit: number
  cost: number
  /** The last day of validity. */
  expires_at: string | null
  /** The last day of a pause. */
  activates_at: string | null
  base_ticket_id: number | null
  /** The client who may use it, too. */
  shared_with: number | null
  /**
   * How it was paid last: the id of its sale, "bill" if it was put on an account, null if it wasn't sold. It is missing
   * in memberships that the demo starts with.
   */
  sale?: number | 'bill' | null
  /** How much credit it got when it was charged last. */
  added?: number
  /** Who charged it last. It may have moved to somebody else since. */
  bought_by?: number
  [field: string]: unknown
}

export interface Category {
  id: number
  name: string
  hex_color: string
  priority: number
}

/** A client's check-in or check-out. */
export interface Beep {
  id: number
  pip_id: number
  client_id: number
  inout: 'in' | 'out'
  status: 'active' | 'notActive' | 'productselect' | 'ticketselect' | 'sauna' | 'solarium'
  method: string
  created_at: string
  flags: string[]
  ticket_name: string | null
  locker_number: number | null
  locker_group: number | null
  locker_group_name: string | null
  /** What the client takes during the visit, and how it will be paid: by credit of a membership, or otherwise. */
  products: SaleItem[]
  ticket_id?: number | null
  payment_method?: string | null
  /** The check-out that belongs to a check-in, and the other way round. */
  pip_link: number | null
  /** The membership that pays the entry, or will once everything is chosen. */
  entry_ticket_id: number | null
  appliedRules: { name: string }[]
  rewards: string[]
  /** The cabin that was chosen for the visit. */
  cabin: 'sauna' | 'solarium' | null
  /** The account that was still open when the client left. */
  receipt_id: number | null
  multisport_visit_uuid: string | null
  up_balansea_visit_uuid: string | null
}

export interface Client {
  id: number
  user: {
    id: number
    name: string
    email: string | null
    username: string | null
    gender: 'man' | 'woman'
    phone: string | null
    born_at: string | null
    address: { city: string; country: string; street: string; postal_code: string } | null
    image: string | null
    profile_picture_public_path: string | null
    tags: string[]
    email_verified_at: string | null
    email_permission: number
  }
  card_number: string | null
  uuid: string
  pin: string | null
  company: object | null
  /** The numbers of benefit cards. */
  multisport_card: string | null
  up_balansea_card: string | null
  /** The cards that open the gym's doors. */
  door_access_cards: { uuid: string }[]
  favourite_lockers: { locker_group_id: number; primary_locker: number | null; secondary_locker: number | null }[]
  categories: Category[]
  tickets: Ticket[]
  /** The newest first. */
  beeps: Beep[]
  note: string | null
  period_bypass: number
  geolocation_enabled: number
  reservation_priority: number
  signed_via_app: number
  accepted_terms_at: string | null
  created_at: string
  [field: string]: unknown
}

/** What a ticket from a template holds when it is new. */
export const wholeCredit = ({ type, credit, cost }: Pick<Template, 'type' | 'credit' | 'cost'>) =>
  type === 'enters' ? Math.round(credit * cost * 100) / 100 : credit
