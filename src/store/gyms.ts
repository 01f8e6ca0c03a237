import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import { bodyOf, http, keysOf, multipart, path, type Answer, type Messages, type Values } from '@/platform/http'
import type { Address } from './clients'
import type { GymSettings } from './settings'

export interface Company {
  company_name: string | null
  identification_number: string | null
  vat_id: string | null
  tax_id: string | null
  note: string | null
  address: Address | null
}

/** A company as it is saved: the address stands among the other keys. */
export type CompanyBody = Omit<Company, 'address'> & Address

export const companyKeys = keysOf<CompanyBody>()([
  'company_name',
  'identification_number',
  'vat_id',
  'tax_id',
  'note',
  'city',
  'country',
  'street',
  'postal_code',
])

/** A company as a form edits it; one that the service doesn't have yet is empty. */
export const companyFieldsOf = (company?: Company | null): CompanyBody => ({
  ...{ company_name: '', identification_number: '', vat_id: '', tax_id: '', note: '' },
  ...{ country: '', city: '', street: '', postal_code: '' },
  ...company,
  ...company?.address,
})
type CompanyValues = Values<CompanyBody, typeof companyKeys>

/** Null is the billing company, "shipping" the address for orders of goods. */
type CompanyType = 'shipping' | null

/** A file that the service keeps. */
export interface Attachment {
  id: number
  uuid: string
  public_path: string
}

/** What members read about the gym. */
export interface GymProfile {
  name: string
  website: string | null
  instagram: string | null
  facebook: string | null
  contact_phone: string | null
  contact_email: string | null
  /** In one line. */
  address: string | null
  description: string | null
  primary_color: string | null
  /** The ids of what the gym offers. */
  services: number[]
}

/** The gym of an account. */
export interface Gym extends GymProfile {
  id: number
  uuid: string
  /** The gym's name in addresses of the public site. */
  slug: string
  /** The version of the logo; null without a logo. */
  image: string | null
  tablet_logo_path: string | null
  locale: string
  currency: string
  franchise_id: number | null
  company: Company | null
  /** Where the reception is. */
  lat: number | string | null
  lng: number | string | null
  invoices_link: string | null
  /** Where the gym has rated the service. */
  external_ratings: ('google' | 'trustpilot')[] | null
  affiliate_uuid: string | null
  enable_stripe_payments: boolean | number
  /** Empty until the account at the payment provider exists. */
  stripe_account_id: string | null
  finished_stripe_onboarding: boolean | number
  /** The one-time notices that the gym has dismissed. */
  gym_information_notices: string[] | null
  gymSettings: GymSettings
}

/** What the navigation counts and links to. */
export interface SidebarInfo {
  reservables: { id: number; name: string; trainer: { connectable_id: number } | null }[]
  calendars: { id: number; name: string; trainer_id: number | null }[]
  opened_receipts: number
  clients_in_gym: number
  today_clients_birthday: {
    id: number
    user: {
      id: number
      name: string
      image: string | null
      profile_picture_public_path: string | null
      born_at: string | null
    }
  }[]
  critical_products_count: number
}

/** A file that the service sends to clients when they book. */
export interface GymDocument {
  id: number
  name: string
  type: 'event_document' | 'reservation_document'
}

export const useGyms = defineStore('gyms', () => ({
  getSidebarInfo: (): Answer<SidebarInfo> => http.get('api/v2/manager/sidebar/info'),

  getCompany: ([type]: [type?: CompanyType]): Answer<{ company?: Company | null }> =>
    http.get(path`api/v2/owner/billing-information/company/${type ?? ''}`),

  createUpdateCompany: ([type, ...values]: [type: CompanyType, ...CompanyValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/billing-information/company/${type ?? ''}`, bodyOf(companyKeys, values)),

  /** The company on the documents of online payments. */
  updateInvoicingInformation: (values: CompanyValues): Answer<Messages> =>
    http.put('api/v2/owner/gym/invoicing-information', bodyOf(companyKeys, values)),

  getPresentationPhotos: (): Answer<{ photos: Attachment[] }> => http.get('api/v2/owner/presentation/photos'),

  getAffiliatePartners: (): Answer<{ affiliate_partners: { name: string; approved: boolean | number }[] }> =>
    http.get('api/v2/owner/affiliate-partners'),

  updateEntryPoint: ([lat, lng]: [lat: number, lng: number]): Answer<Messages> =>
    http.put('api/v2/owner/gym/coordinates', { lat, lng }),

  getGymDocuments: (): Answer<{ documents: GymDocument[] }> => http.get('api/v2/owner/gym/documents'),

  storeGymDocument([file, type]: [file: File, type: GymDocument['type']]): Answer<Messages> {
    const form = new FormData()
    form.append('document', file)
    form.append('type', type)
    return http.post('api/v2/owner/gym/documents', form, multipart)
  },

  downloadGymDocument: ([id]: [id: number]): Answer<Blob> =>
    download('after filename=', http.get(path`api/v2/owner/gym/documents/${id}/download`, bytes)),

  deleteGymDocument: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/gym/documents/${id}`),
}))
