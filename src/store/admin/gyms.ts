/*
 * Lists, creates, changes and deletes gyms for the operators, resends e-mails and assigns owners.
 * A gym to be saved arrives as a plain list of values whose order is given by `newGymKeys` or
 * `gymKeys`. `formOf` pairs these values with their keys and writes them as form data, since a
 * logo file may be among them. The key list that built the values must therefore be the one that
 * reads them.
 */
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
  type Values,
} from '@/platform/http'
import type { Attachment, CompanyBody, Gym, GymProfile } from '../gyms'
import type { Franchise } from './franchises'

export type GymType = 'partner' | 'external' | 'unapproved'

/** A gym as the operators see it, with its counts. */
export interface AdminGym extends Omit<
  Gym,
  Exclude<keyof GymProfile, 'name' | 'address'> | 'tablet_logo_path' | 'gymSettings' | 'gym_information_notices'
> {
  type: GymType
  /** It has a public profile. */
  public: boolean | number
  kavoroed: boolean | number
  note: string | null
  maximum_upload_size: number | string | null
  google_place_ids: string[] | null
  /** The designs of its member cards. */
  default_attachments: Pick<Attachment, 'uuid'>[]
  tablets_count: number | null
  /** How many member cards were delivered, and how many of them are given out. */
  cards_available: number | null
  clients_with_cards_count: number
  affiliate_referral_clients_count: number
  clients_count: number
  public_clients_count: number
  tickets_count: number
  charged_tickets_count: number
  social_posts_count: number
  social_post_stories_count: number
}

/** A gym as it is saved. Empty values are sent as an empty text. */
export interface GymBody extends Omit<CompanyBody, 'note'> {
  franchise_id?: number | null | ''
  name: string
  email?: string
  slug: string
  address: string | null
  public_locale: string | null
  gym_logo?: File | null
  lat: number | string | null
  lng: number | string | null
  type: GymType
  kavoroed: boolean | number
  stripe_account_id: string | null
  enable_stripe_payments: boolean | number
  finished_stripe_onboarding: boolean | number
  note: string | null
  maximum_upload_size: number | string | null
  external_ratings?: Gym['external_ratings']
  affiliate_uuid: string | null
  google_place_ids?: string[] | null
  currency: string | null
  tablets_count?: number | string | null
  cards_available?: number | string | null
  invoices_link?: string | null
}

/**
 * Shared by new and existing gyms. The position of a key here is the position of its value in the
 * tuple, so a change of order affects both key lists and whoever builds a tuple by hand.
 */
const profileKeys = [
  'slug',
  'address',
  'public_locale',
  'company_name',
  'identification_number',
  'vat_id',
  'tax_id',
  'city',
  'country',
  'street',
  'postal_code',
  'gym_logo',
  'lat',
  'lng',
  'type',
  'kavoroed',
  'stripe_account_id',
  'enable_stripe_payments',
  'finished_stripe_onboarding',
  'note',
  'maximum_upload_size',
  'external_ratings',
  'affiliate_uuid',
] as const satisfies (keyof GymBody)[]
/**
 * Kept apart from `profileKeys` because `formOf` leaves these out when they are undefined, while
 * an undefined profile value such as `lat` is sent as an empty text. Moving a key from one list to
 * the other changes that.
 */
const deliveryKeys = ['tablets_count', 'cards_available', 'invoices_link'] as const satisfies (keyof GymBody)[]

/** A new gym has no places on the map yet. The owner's e-mail address is only sent with a new gym. */
export const newGymKeys = keysOf<Omit<GymBody, 'google_place_ids'>>()([
  'franchise_id',
  'name',
  'email',
  ...profileKeys,
  'currency',
  ...deliveryKeys,
])
/**
 * As long as `newGymKeys`, but shifted by one from the third value up to `google_place_ids`,
 * because `email` is missing. A tuple built for the other list would put the e-mail address under
 * `slug`.
 */
export const gymKeys = keysOf<Omit<GymBody, 'email'>>()([
  'franchise_id',
  'name',
  ...profileKeys,
  'google_place_ids',
  'currency',
  ...deliveryKeys,
])

/**
 * The parameter types don't tie the values to the keys, so both must come from the same key list.
 * Files are appended as they are, since `String` would reduce them to a text. `kavoroed` becomes
 * "1" or "0", whereas other booleans are written out: `enable_stripe_payments: false` is sent as
 * "false".
 */
function formOf(keys: readonly (keyof GymBody)[], values: readonly unknown[]) {
  const form = new FormData()
  for (const [key, value] of Object.entries(bodyOf(keys, values))) {
    // Without a franchise (undefined, null, '' or 0) the field is left out instead of being sent
    // empty.
    if (key === 'franchise_id' && !value) continue
    // Only undefined is skipped. Null and '' still go out as an empty text, which is how the link
    // to the invoices is emptied, and 0 goes out as "0".
    if (value === undefined && deliveryKeys.some((delivery) => delivery === key)) continue
    // A list becomes one field per entry: `['google', 'trustpilot']` gives two fields named
    // `external_ratings[]`. Null, undefined and an empty list give no field.
    if (key === 'external_ratings' || key === 'google_place_ids')
      for (const entry of (value as string[] | null | undefined) ?? []) form.append(`${key}[]`, entry)
    else if (key === 'kavoroed') form.append(key, value ? '1' : '0')
    else form.append(key, value instanceof File ? value : String(value ?? ''))
  }
  return form
}

export const useAdminGyms = defineStore('admin/gyms', () => ({
  // The booleans enter the query as 1 or 0: `[false, false, 'partner']` asks for
  // `only_trashed=0&kavoroed=0&type=partner`. `completed` gives a gym that comes without
  // `default_attachments` an empty list, so screens can loop over it unchecked.
  getGyms: ([onlyTrashed, kavoroed, type]: [onlyTrashed: boolean, kavoroed: boolean, type: GymType]): Answer<{
    gyms: AdminGym[]
    franchises: Franchise[]
  }> =>
    completed(
      http.get(path`api/v2/admin/gyms?only_trashed=${onlyTrashed ? 1 : 0}&kavoroed=${kavoroed ? 1 : 0}&type=${type}`),
      { gyms: [{ default_attachments: [] }] },
    ),

  storeGym: (values: Values<GymBody, typeof newGymKeys>): Answer<Messages> =>
    http.post('api/v2/admin/gyms', formOf(newGymKeys, values), multipart),

  // The id stands in front of the values and is split off before `formOf` counts positions; left
  // in, it would move each value to the next key.
  updateGym: ([id, ...values]: [id: number, ...Values<GymBody, typeof gymKeys>]): Answer<Messages> =>
    http.post(path`api/v2/admin/gyms/${id}/update`, formOf(gymKeys, values), { ...multipart, harmless: true }),

  deleteGym: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/admin/gyms/${id}`),

  resendEmails: ([id, kind]: [id: number, kind: 'referral-emails']): Answer<Messages> =>
    http.post(path`api/v2/admin/gyms/${id}/emails-resend/${kind}`),

  /** Makes the account of an e-mail address the gym's owner. */
  assignGymOwner: ([id, email]: [id: number, email: string]): Answer<Messages> =>
    http.post(path`api/v2/admin/gyms/${id}/gym-owner/assign`, { email }),
}))
