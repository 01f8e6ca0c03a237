import { defineStore } from 'pinia'
import { ref } from 'vue'
import {
  bodyOf,
  completed,
  http,
  keysOf,
  multipart,
  path,
  type Answer,
  type Blank,
  type Messages,
  type Values,
} from '@/platform/http'
import type { BeepStatus } from './beeps'
import type { Category } from './categories'
import type { ClientActivity, ProductLine } from './client-activities'
import { clientTicketActions, type Ticket, type TicketType } from './client-tickets'
import { companyKeys, type Company, type CompanyBody } from './gyms'

export interface Address {
  city: string | null
  country: string | null
  street: string | null
  postal_code: string | null
}

/** The person behind a client. */
export interface ClientUser {
  id: number
  name: string
  email: string | null
  username: string | null
  gender: 'man' | 'woman'
  /** With a leading "+". */
  phone: string | null
  born_at: string | null
  address_id: number | null
  address: Address | null
  /** The version of the picture. */
  image: string | null
  profile_picture_public_path: string | null
  /** "administrative": works here; "permanent_block": may not post in the members' feed. */
  tags: string[]
  email_verified_at: string | null
  /** Agrees with marketing e-mails. */
  email_permission: boolean | number
}

/** A locker that a client holds. */
export interface HeldLocker {
  number: number
  locker_group_id: number
  gender: 'man' | 'woman'
}

/** A member of the gym. */
export interface Client {
  id: number
  user_id: number
  gym_id: number
  user: ClientUser
  /** Printed on the card. */
  card_number: string | null
  /** The card's chip. One with "kavoro-" was made without a card, one with "mobile-" is the phone app's. */
  uuid: string | null
  /** A one-time password to sign in with. */
  pin: string | null
  company_id: number | null
  company: Company | null
  categories: Category[]
  /** Also those of the franchise's other gyms and of benefit cards. */
  tickets_with_foreign: Ticket[]
  /** Memberships of other clients that this one may use. */
  shared_tickets: Ticket[]
  /** The latest check-ins, the newest first. */
  pips: { inout: 'in' | 'out'; created_at: string }[]
  locker: HeldLocker | null
  favourite_lockers: { locker_group_id: number; primary_locker: number | null; secondary_locker: number | null }[]
  multisport_identifier_public: string | null
  up_balansea_identifier_public: string | null
  /** The cards that open the gym's doors. */
  door_access_cards: object[]
  signed_via_app: boolean | number
  accepted_terms_at: string | null
  /** May come in several times a day with a period membership. */
  period_bypass: 0 | 1
  geolocation_enabled: 0 | 1
  reservation_priority: 0 | 1
  note: string | null
  created_at: string
  arrears_count: number
  notes_count: number
}

/** A client in lists to pick from. */
export interface FoundClient {
  id: number
  name: string
  email?: string | null
}

/** A check-in as the client's own page reads it. */
export interface ClientBeep {
  id: number
  inout: 'in' | 'out'
  status: BeepStatus
  paid: boolean
  created_at: string
  data: { products: ProductLine[] | null }
}

export interface Achievement {
  id: number
  /** A number and what it counts, as "50_visits_per_month". */
  name: string
  /** The badge, as "heart/heart_gold.svg". */
  image: string | null
  /** When it was reached. */
  pivot?: { created_at: string }
}

/** A client who is in the gym now. */
export interface PresentClient {
  id: number
  user: Pick<ClientUser, 'id' | 'name' | 'image' | 'profile_picture_public_path'>
  pips: { inout: 'in' | 'out'; created_at: string }[]
}

interface SaleRow {
  id: number
  sold_at: string
  evided_by: { name: string } | null
  payment_method: string
  count: number | null
  price: number | string
  /** In whole percent. */
  discount: number | null
}

/** How much of something was sold. */
export interface SoldItem {
  name: string | null
  count: number
  sum: number
}

/** What a client did within a period. */
export interface ClientStats {
  stats: {
    attendance_by_events: {
      id: number
      title: string
      total_price: number | string
      extra_attendees: number
      attendance_percent: number
    }[]
    attendance_absence: { absent: number; present: number }
  }
  text_stats: {
    total_events: number
    total_event_sign_ins: number
    total_event_non_present_clients: number
    total_events_attendance_price: number
    attendance_average: number
  }
  event_days: { present: string[]; absent: string[] }
  sales: (SaleRow & { product: { name: string } | null; discounted_price_total: number | string })[]
  ticket_sales: (SaleRow & { sellable: { name: string } | null; discounted_price: number | string })[]
  products_grouped_by_sales: SoldItem[]
  tickets_grouped_by_sales: SoldItem[]
  visits: { date: string; count: number }[]
}

/** Lockers that a client may prefer. */
export interface OfferedLockers {
  id: number
  name: string
  /** How many lockers there are. */
  men: number
  women: number
  /** The reserved numbers, as JSON. */
  men_reserved: string
  women_reserved: string
}

interface PersonBody extends Address {
  name: string
  gender: ClientUser['gender']
  phone: string | null
  born_at: string | null | undefined
  period_bypass: 0 | 1
  geolocation_enabled: 0 | 1
  reservation_priority: 0 | 1
  note: string | null
  /** The ids of the categories. */
  categories: number[]
}

export interface NewClientBody extends PersonBody {
  login_email: string | null
  card_number: string | null
  uuid: string | null
  /** The template to charge at once. */
  ticket: number | null
  activates_at: string | null | undefined
  /** Count the visit that has begun. */
  current: 0 | 1
  payment_method: string | null
  dotypay_terminal_id: number | null
  print_receipt: boolean
}

export const newClientKeys = keysOf<NewClientBody>()([
  'name',
  'login_email',
  'gender',
  'phone',
  'born_at',
  'card_number',
  'uuid',
  'ticket',
  'activates_at',
  'current',
  'city',
  'country',
  'street',
  'postal_code',
  'period_bypass',
  'geolocation_enabled',
  'reservation_priority',
  'note',
  'payment_method',
  'dotypay_terminal_id',
  'categories',
  'print_receipt',
])

export interface ClientBody extends PersonBody {
  email: string | null
}

export const clientKeys = keysOf<ClientBody>()([
  'name',
  'email',
  'gender',
  'phone',
  'born_at',
  'city',
  'country',
  'street',
  'postal_code',
  'period_bypass',
  'geolocation_enabled',
  'reservation_priority',
  'note',
  'categories',
])

/** What a client may lack who has been in the gym for longer than these lists. */
const blankClient = { categories: [], shared_tickets: [], favourite_lockers: [] } satisfies Blank<Client>

export const useClients = defineStore('clients', () => ({
  /** A dialog is reading a card for another purpose, so an unknown card must not open the registration of a client. */
  lockedClientDialog: ref(false),

  // ---- Finding clients ----

  getClients: ([page, sortBy, isDescending, rowsPerPage, search, ticket_filter_type, ticket_filter, categories]: [
    page: number,
    sortBy: string | null,
    isDescending: boolean,
    rowsPerPage: number,
    search: string | null,
    ticketFilterType: 'type' | 'template',
    ticketFilter: (TicketType | number)[],
    categoryIds: number[],
  ]): Answer<{ clients: { data: Client[]; total: number } }> =>
    completed(
      http.post(
        path`api/v2/manager/clients/filter?page=${page}&sort_by=${sortBy ?? ''}&sort_desc=${isDescending ? 'true' : ''}&items_per_page=${rowsPerPage}&search=${search ?? ''}`,
        { ticket_filter_type, ticket_filter, categories },
        { changesNothing: true },
      ),
      { clients: { data: [blankClient] } },
    ),

  search: ([text, filter]: [text: string, filter?: 'up_balansea_identifier' | null]): Answer<FoundClient[]> =>
    http.get(path`api/v2/manager/clients/search?&query=${text}` + (filter ? path`&filter=${filter}` : '')),

  getAllClients: (): Answer<{ clients: (FoundClient & { email: string | null })[] }> =>
    http.get('api/v2/manager/clients/all'),

  getInGym: (): Answer<{
    clients: PresentClient[]
    clients_sauna: PresentClient[]
    clients_solarium: PresentClient[]
    lockers_occupied: { name: string; lockers_count: number | string }[]
    special_cards: { created_at: string; special_card: { name: string } | null }[]
  }> => http.get('api/v2/manager/clients/filter/ingym'),

  /** How many clients the gym had on each of the last 15 days. */
  getBasicStats: (): Answer<{ stats: number[] }> => http.get('api/v2/owner/clients/stats/basic'),

  // ---- Finding out whether somebody is registered already ----

  checkEmailForClientExistence: ([email]: [email: string]): Answer<{
    client?: { user: { name: string }; uuid: string | null } | null
  }> => http.post('api/v2/manager/clients/email/check', { email }, { changesNothing: true }),

  /** Fails when nobody has the card. */
  checkClientExistenceForUuid: ([uuid]: [uuid: string]): Answer<{
    client: { id: number; user: { name: string } }
    beeps: { inout: 'in' | 'out' }[]
  }> => http.post('api/v2/manager/clients/uuid/check', { uuid }, { changesNothing: true }),

  checkNameForClientExistenceInFranchise: ([name]: [name: string]): Answer<{
    clients: { user: { name: string; email: string | null }; card_number: string | null; uuid: string | null }[]
  }> => http.post('api/v2/manager/clients/name/franchise/check', { name }, { changesNothing: true }),

  // ---- One client ----

  getClient: ([id]: [id: number | string]): Answer<{
    client: Client
    beeps: ClientBeep[]
    /** Those that the client hasn't reached yet, in groups. */
    achievements: Achievement[][]
    my_achievements: Achievement[]
  }> => completed(http.get(path`api/v2/manager/clients/${id}`), { client: blankClient, beeps: [{ data: {} }] }),

  getStats: ([id, date_from, date_to]: [id: number | string, from: string, to: string]): Answer<ClientStats> =>
    completed(http.post(path`api/v2/manager/clients/${id}/stats`, { date_from, date_to }, { changesNothing: true }), {
      stats: { attendance_absence: { absent: 0, present: 0 } },
    }),

  /** Ten entries a page. */
  getClientActivity: ([id, page]: [id: number, page: number]): Answer<{
    activities: { data: ClientActivity[]; total: number }
  }> => http.get(path`api/v2/manager/clients/${id}/activity?page=${page}`),

  storeClient: (values: Values<NewClientBody, typeof newClientKeys>): Answer<Messages> =>
    http.post('api/v2/manager/clients', bodyOf(newClientKeys, values)),

  updateClient: ([id, ...values]: [id: number, ...Values<ClientBody, typeof clientKeys>]): Answer<Messages> =>
    http.put(path`api/v2/manager/clients/${id}`, bodyOf(clientKeys, values)),

  createUpdateCompany: ([id, ...values]: [
    id: number | string,
    ...Values<CompanyBody, typeof companyKeys>,
  ]): Answer<Messages> => http.put(path`api/v2/manager/clients/${id}/company`, bodyOf(companyKeys, values)),

  deleteProfilePicture: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${id}/profile-picture`),

  resetClientPin: ([id]: [id: number]): Answer<Messages> => http.post(path`api/v2/manager/clients/${id}/reset-pin`),

  deleteClient: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/clients/${id}`),

  importClients([file]: [file: File]): Answer<Messages> {
    const form = new FormData()
    form.append('document', file)
    return http.post('api/v2/manager/clients/import', form, multipart)
  },

  // ---- Cards ----

  updateCard: ([id, card_number, uuid]: [
    id: number,
    cardNumber: string | null,
    uuid: string | null,
  ]): Answer<Messages> => http.post(path`api/v2/manager/clients/${id}/card`, { card_number, uuid }, { harmless: true }),

  /** Takes the card away, or only frees its number. */
  deleteCard: ([id, onlyNumber]: [id: number, onlyNumber: boolean]): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${id}/card/${onlyNumber ? 'number' : ''}`),

  /** Fails when the card isn't the client's. */
  checkMultisportCard: ([id, cardNumber]: [id: number, cardNumber: string]): Answer =>
    http.get(path`api/v2/manager/clients/${id}/multisport-card/${cardNumber}`, { acts: true, harmless: true }),

  /** Fails with 422 when the card is somebody else's. */
  setMultisportCard: ([id, card_number]: [id: number, cardNumber: string]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${id}/multisport-card`, { card_number }, { harmless: true }),

  deleteMultisportCard: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${id}/multisport-card`),

  /** Fails with 422 when the card isn't the client's. */
  checkUpBalanseaCard: ([id, token, app_token]: [id: number, token: string, appToken?: string]): Answer =>
    http.post(path`api/v2/manager/clients/${id}/up-balansea-card/check`, { token, app_token }, { harmless: true }),

  /** Fails with 422 when the card is somebody else's. */
  setUpBalanseaCard: ([id, token, app_token]: [id: number, token: string, appToken?: string]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${id}/up-balansea-card`, { token, app_token }, { harmless: true }),

  deleteUpBalanseaCard: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${id}/up-balansea-card`),

  // ---- Doors and lockers ----

  syncDoorAccess: ([id]: [id: number]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${id}/sync-door-access`, undefined, { harmless: true }),

  unsyncDoorAccess: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/clients/${id}/unsync-door-access`),

  getClientFavouriteAvailableLockers: ([id]: [id: number | string]): Answer<{ lockers: OfferedLockers[] }> =>
    http.get(path`api/v2/manager/clients/${id}/lockers/favourite-available`),

  updatePreferredLockers: ([id, groupId, numbers]: [
    id: number | string,
    groupId: number,
    numbers: number[],
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/clients/${id}/lockers/preferred/${groupId}`, {
      primary_locker: numbers[0],
      secondary_locker: numbers[1] ?? null,
    }),

  ...clientTicketActions,
}))
