import { createCategories, createClients, createTemplates, type Category, type Client, type Template } from './clients'
import { createLockerGroups } from './lockers'
import { createProducts, type CashMovement, type Order, type Product, type Receipt } from './products'
import { seedSales } from './sales'
import { seedVisits } from './visits'

export interface LockerGroup {
  id: number
  name: string
  men: number
  women: number
  /** The numbers as texts, as JSON. */
  men_reserved: string
  women_reserved: string
  default: boolean
  hide_reserved: boolean
  /** "random", or "every_1" to "every_5". */
  allocation_type: string
}

/** Who has a locker now; a locker without a client is taken by hand, or by a card of the gym. */
export interface OccupiedLocker {
  id: number
  group: number
  gender: 'men' | 'women'
  number: number
  clientId: number | null
  /** The account that was opened with it. */
  receiptId: number | null
}

/** A gym of the demo. What only one resource knows stands there, with `perGym`. */
export interface Gym {
  id: number
  uuid: string
  name: string
  slug: string
  locale: string
  currency: string
  franchise_id: number | null
  enable_stripe_payments: number
  gym_information_notices: string[]
  /** What else the client's record of the gym holds. */
  profile: Record<string, unknown>
  /** Typed, as the signed-in client gets them: the text "0" would count as on. */
  settings: Record<string, unknown>
  clients: Client[]
  categories: Category[]
  templates: Template[]
  lockerGroups: LockerGroup[]
  occupiedLockers: OccupiedLocker[]
  products: Product[]
  receipts: Receipt[]
  orders: Order[]
  cashMovements: CashMovement[]
}

const settings = () => ({
  date_format: 'DD.MM.YYYY',
  time_format: '24h',
  week_start: 1,
  inout: 'in',
  ingym_visibility: 'all',
  lockers: 1,
  lockers_full: 'nolocker',
  ignore_new_card: 0,
  rewards: 1,
  tax_payer: 1,
  mobile_beeps: 1,
  reservables: 1,
  events: 1,
  employees: 1,
  warehouse: 1,
  global_products: 1,
  dotypos_auto_print: 0,
  ean_quick_scan: 1,
  printing: 1,
  cash_register_round_decimals: '5',
  disable_client_products_auto_select: 0,
  sauna: 1,
  solarium: 1,
  door_access: 1,
  show_stock_status_during_sell: 1,
  auto_unbeep_hours: '3',
  multi_ticket_ease_selection: 1,
  multi_pause_ticket: 1,
  disable_remote_client_registration: 0,
  auto_select_credit_ticket_on_purchase: 0,
  manual_handle_non_ticket_receipts: 1,
  events_maximum_recurring_sign_in: '0',
  multisport_auto_beep_out: 0,
  enable_share_documents: 1,
  show_cash_return_helper: 1,
  auto_open_receipt_on_locker_occupy: 0,
  show_print_receipt_payment_methods: '[]',
  events_mark_clients_as_present_deadline: '15',
  events_deduct_enters_from_ticket: 'only_on_reservation',
  disable_empty_tickets: 0,
  enable_no_tickets: 1,
  beep_notification: 'always',
  access_points_minutes_offset: '15',
  default_events_profit_percentage: '0',
  log_events_arrear: 1,
  period_bypass_default: 0,
  default_payment_methods: '[]',
  lock_points: 1,
  kavoro_social_disabled: 0,
  kavoro_social_disable_promotions: 0,
  events_reminder_notification: '120',
  enable_comgate_payments: 1,
  clients_can_see_activity: 1,
  clients_can_see_purchases: 1,
  mandatory_client_fields: '[]',
  enable_manager_door_unlock: 1,
  policies_link: '',
  enable_beep_auto_door_unlock: 0,
  enable_multiple_permit_door_unlock: 0,
  door_access_offset: '15',
  enable_door_access_cards_sync: 'active_ticket',
})

const profileIn = (city: string, lat: number, lng: number) => ({
  lat,
  lng,
  image: null,
  tablet_logo_path: null,
  primary_color: '#E0013F',
  services: [1, 3],
  website: 'https://ironyard.example',
  instagram: null,
  facebook: null,
  contact_phone: '+421 55 418 2000',
  contact_email: 'hello@ironyard.example',
  address: `Hlavná 12, ${city}`,
  description: 'Free weights, classes and a sauna.',
  company: {
    company_name: 'Iron Yard s.r.o.',
    identification_number: '51234567',
    vat_id: 'SK2120000051',
    tax_id: '2120000051',
    note: null,
    address: { city, country: 'SK', street: 'Hlavná 12', postal_code: '040 01' },
  },
  invoices_link: null,
  external_ratings: [],
  affiliate_uuid: null,
  stripe_account_id: 'acct_demo',
  finished_stripe_onboarding: 1,
})

export function createGym(id: number, uuid: string, name: string, slug: string, profile: Gym['profile']): Gym {
  const categories = createCategories()
  const templates = createTemplates()
  const gym: Gym = {
    id,
    uuid,
    name,
    slug,
    categories,
    templates,
    locale: 'sk',
    currency: 'EUR',
    franchise_id: 1,
    enable_stripe_payments: 1,
    gym_information_notices: [],
    profile,
    settings: settings(),
    clients: createClients(id, templates, categories),
    lockerGroups: createLockerGroups(id),
    occupiedLockers: [],
    products: createProducts(),
    receipts: [],
    orders: [],
    cashMovements: [],
  }
  seedVisits(gym)
  seedSales(gym)
  return gym
}

export const createGyms = (): Gym[] => [
  createGym(
    1,
    '5d0f6a1e-4c58-4f0a-9b1c-7a1d2f3e4b5c',
    'Iron Yard Košice',
    'iron-yard-kosice',
    profileIn('Košice', 48.7203, 21.2577),
  ),
  createGym(
    2,
    '8b7e2c90-1f34-4d6b-a2e5-3c9d8f7a6b41',
    'Iron Yard Prešov',
    'iron-yard-presov',
    profileIn('Prešov', 48.9976, 21.2393),
  ),
]

/** The gym as others see it. */
export function gymRecord({ profile, ...gym }: Gym) {
  const { id, uuid, name, slug, locale, currency, franchise_id, enable_stripe_payments } = gym
  return { ...profile, id, uuid, name, slug, locale, currency, franchise_id, enable_stripe_payments }
}

/** The gym as its own staff get it. */
export const ownGymRecord = (gym: Gym) => ({
  ...gymRecord(gym),
  gym_information_notices: gym.gym_information_notices,
  gymSettings: gym.settings,
})
