import { defineStore } from 'pinia'
import {
  bodyOf,
  completed,
  http,
  keysOf,
  multipart,
  path,
  type Answer,
  type Messages,
  type Option,
  type Values,
} from '@/platform/http'
import type { Attachment, Company, Gym, GymProfile } from './gyms'

/** Off when 0 or false. */
type Switch = number | boolean

/**
 * The gym's own settings as they come with the signed-in user: switches and numbers are typed, lists are JSON texts.
 * Screens read them through `useSwitches` and `useFormats`.
 */
export interface GymSettings {
  date_format: 'DD.MM.YYYY' | 'MM/DD/YYYY' | 'DD/MM/YYYY'
  time_format: '12h' | '24h'
  /** 0 is Sunday. */
  week_start: number
  /** Whether payment falls due at check-in or at check-out. */
  inout: 'in' | 'out'
  ingym_visibility: 'all' | 'clients' | 'clients_period' | 'nobody'
  lockers: Switch
  lockers_full: 'nolocker' | 'block'
  ignore_new_card: Switch
  rewards: Switch
  tax_payer: Switch
  mobile_beeps: Switch
  reservables: Switch
  events: Switch
  employees: Switch
  warehouse: Switch
  global_products: Switch
  dotypos_auto_print: Switch
  ean_quick_scan: Switch
  printing: Switch
  /** "0", "1" and "2" are decimals, "5" rounds to five cents. */
  cash_register_round_decimals: string
  disable_client_products_auto_select: Switch
  sauna: Switch
  solarium: Switch
  door_access: Switch
  show_stock_status_during_sell: Switch
  /** "-1" is never. */
  auto_unbeep_hours: string
  multi_ticket_ease_selection: Switch
  multi_pause_ticket: Switch
  disable_remote_client_registration: Switch
  auto_select_credit_ticket_on_purchase: Switch
  manual_handle_non_ticket_receipts: Switch
  /** "0" is unlimited. */
  events_maximum_recurring_sign_in: string
  multisport_auto_beep_out: Switch
  enable_share_documents: Switch
  show_cash_return_helper: Switch
  auto_open_receipt_on_locker_occupy: Switch
  /** A list of payment methods; empty: all. */
  show_print_receipt_payment_methods: string
  /** Minutes. */
  events_mark_clients_as_present_deadline: string
  events_deduct_enters_from_ticket: 'only_on_reservation' | 'always' | 'never'
  disable_empty_tickets: Switch
  enable_no_tickets: Switch
  beep_notification: 'inactive_membership' | 'always' | 'never'
  /** Minutes. */
  access_points_minutes_offset: string
  default_events_profit_percentage: string
  log_events_arrear: Switch
  period_bypass_default: Switch
  /** A list of payment methods; empty: all. */
  default_payment_methods: string
  lock_points: Switch
  kavoro_social_disabled: Switch
  kavoro_social_disable_promotions: Switch
  /** Minutes before an event; "-1" sends no e-mail about events at all. */
  events_reminder_notification: string
  enable_comgate_payments: Switch
  clients_can_see_activity: Switch
  clients_can_see_purchases: Switch
  /** A list of "phone_number" and "date_of_birth". */
  mandatory_client_fields: string
  enable_manager_door_unlock: Switch
  policies_link: string

  enable_beep_auto_door_unlock: Switch
  enable_multiple_permit_door_unlock: Switch
  /** Minutes. */
  door_access_offset: string
  enable_door_access_cards_sync: 'disabled' | 'active_ticket' | 'all'
}

/** The same settings as the forms edit them: a switch is the text "0" or "1". */
export type SettingsForm = {
  [Key in keyof GymSettings]: GymSettings[Key] extends string ? GymSettings[Key] : '0' | '1'
}

type ListSetting = 'show_print_receipt_payment_methods' | 'default_payment_methods' | 'mandatory_client_fields'

/** What the settings page saves: two fields of the gym, and the settings with their lists as lists. */
export type SettingsBody = Pick<Gym, 'currency' | 'enable_stripe_payments'> &
  Omit<SettingsForm, ListSetting> &
  Record<ListSetting, string[]>

/** These are saved where the doors are set up. */
type DoorLockKey =
  | 'enable_beep_auto_door_unlock'
  | 'enable_multiple_permit_door_unlock'
  | 'door_access_offset'
  | 'enable_door_access_cards_sync'

/**
 * What the settings page saves together, in the order of the values. All clients of the service call it with this order,
 * so a new setting goes to the end.
 */
export const settingsKeys = keysOf<Omit<SettingsBody, DoorLockKey>>()([
  'currency',
  'enable_stripe_payments',
  'date_format',
  'time_format',
  'week_start',
  'inout',
  'ingym_visibility',
  'lockers',
  'lockers_full',
  'ignore_new_card',
  'rewards',
  'tax_payer',
  'mobile_beeps',
  'reservables',
  'events',
  'employees',
  'warehouse',
  'global_products',
  'dotypos_auto_print',
  'ean_quick_scan',
  'printing',
  'cash_register_round_decimals',
  'disable_client_products_auto_select',
  'sauna',
  'solarium',
  'door_access',
  'show_stock_status_during_sell',
  'auto_unbeep_hours',
  'multi_ticket_ease_selection',
  'multi_pause_ticket',
  'disable_remote_client_registration',
  'auto_select_credit_ticket_on_purchase',
  'manual_handle_non_ticket_receipts',
  'events_maximum_recurring_sign_in',
  'multisport_auto_beep_out',
  'enable_share_documents',
  'show_cash_return_helper',
  'auto_open_receipt_on_locker_occupy',
  'show_print_receipt_payment_methods',
  'events_mark_clients_as_present_deadline',
  'events_deduct_enters_from_ticket',
  'disable_empty_tickets',
  'enable_no_tickets',
  'beep_notification',
  'access_points_minutes_offset',
  'default_events_profit_percentage',
  'log_events_arrear',
  'period_bypass_default',
  'default_payment_methods',
  'lock_points',
  'kavoro_social_disabled',
  'kavoro_social_disable_promotions',
  'events_reminder_notification',
  'enable_comgate_payments',
  'clients_can_see_activity',
  'clients_can_see_purchases',
  'mandatory_client_fields',
  'enable_manager_door_unlock',
  'policies_link',
])

export const doorLockKeys = keysOf<Pick<SettingsForm, DoorLockKey | 'enable_manager_door_unlock'>>()([
  'enable_beep_auto_door_unlock',
  'enable_manager_door_unlock',
  'enable_multiple_permit_door_unlock',
  'door_access_offset',
  'enable_door_access_cards_sync',
])

export const profileKeys = keysOf<GymProfile>()([
  'name',
  'website',
  'instagram',
  'facebook',
  'contact_phone',
  'contact_email',
  'address',
  'description',
  'primary_color',
  'services',
])

type Key = (typeof settingsKeys)[number] | (typeof doorLockKeys)[number]

/** These are sent as they are, even when they are empty. */
const withoutFallback: Key[] = [
  'currency',
  'enable_stripe_payments',
  'date_format',
  'time_format',
  'week_start',
  'beep_notification',
  'door_access_offset',
  'enable_door_access_cards_sync',
]

/** What is sent in place of an empty value. All others are sent as "0". */
const fallbacks: { [key in Key]?: string } = {
  inout: 'in',
  ingym_visibility: 'nobody',
  lockers_full: 'block',
  auto_unbeep_hours: '3',
  multi_ticket_ease_selection: '1',
  multi_pause_ticket: '1',
  show_print_receipt_payment_methods: '[]',
  default_payment_methods: '[]',
  mandatory_client_fields: '[]',
  policies_link: '',
}

const settingsBody = (keys: readonly Key[], values: readonly unknown[]) =>
  bodyOf(
    keys,
    keys.map((key, index) =>
      withoutFallback.includes(key) ? values[index] : values[index] || (fallbacks[key] ?? '0'),
    ),
  )

function upload(url: string, field: string, file: File): Answer<Messages> {
  const form = new FormData()
  form.append(field, file)
  return http.post(url, form, multipart)
}

export interface OpeningHours {
  /** 1 is Monday. */
  day: number
  open: string | null
  close: string | null
  description: string | null
}

export interface SettingsAnswer {
  settings: SettingsForm
  gym: Gym
  services: Option[]
  default_card_design: Attachment | null
  /** The gym's account at the door-lock service. */
  door_access_user: object | null
  gym_presentation_photos: Attachment[]
  opening_hours: OpeningHours[]
  stripe_billing_company: Company | null
}

export const useSettings = defineStore('settings', () => ({
  getSettings: (): Answer<SettingsAnswer> =>
    completed(http.get('api/v2/owner/settings'), { gym_presentation_photos: [] }),

  getDefaults: ([gymUuid, kind]: [gymUuid: string, kind: 'default_card_design']): Answer<{
    attachment: Attachment | null
  }> => http.get(path`api/v2/owner/settings/defaults/${gymUuid}/${kind}`),

  /** A switch that is left out is turned off. With warnings the answer's status is 201. */
  updateSettings: (values: Values<SettingsBody, typeof settingsKeys>): Answer<Messages> =>
    http.put('api/v2/owner/settings', settingsBody(settingsKeys, values)),

  updateDoorLockSettings: (values: Values<SettingsForm, typeof doorLockKeys>): Answer<Messages> =>
    http.put('api/v2/owner/door-access-locks/settings', settingsBody(doorLockKeys, values)),

  updateGymProfile: (values: Values<GymProfile, typeof profileKeys>): Answer<Messages> =>
    http.put('api/v2/owner/gym/profile', bodyOf(profileKeys, values)),

  /** Seven texts each, Monday first. */
  updateOpeningHours: ([open, close, description]: [
    open: OpeningHours['open'][],
    close: OpeningHours['close'][],
    description: OpeningHours['description'][],
  ]): Answer<Messages> => http.put('api/v2/owner/gym/profile/openinghours', { open, close, description }),

  uploadLogo: ([logo]: [logo: File]): Answer<Messages> => upload('api/v2/owner/settings/tablet/logo', 'logo', logo),

  uploadDefaultCardDesign: ([design]: [design: File]): Answer<Messages> =>
    upload('api/v2/owner/settings/defaults/default_card_design', 'design', design),

  deleteLogo: (): Answer<Messages> => http.delete('api/v2/owner/settings/tablet/logo'),
}))
