/*
 * Lists, saves, deletes and exports the leads of the back office. Saved values travel as a tuple
 * in the order of `marketingEntryKeys`, which `bodyOf` turns into a body with names. The list and
 * the export share one filter, completed by `filterOf`.
 */
import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import { bodyOf, http, keysOf, path, type Answer, type Messages, type Values } from '@/platform/http'

/** A gym that may become a customer. */
export interface MarketingEntry {
  id: number
  name: string
  email: string | null
  phone_number: string | null
  lat: string | null
  lng: string | null
  /** Rich text. */
  note: string | null
  last_contact: string | null
  /** The country. */
  locale: string
  /** -1 to 3. */
  priority: number
  status: string
  tag: string
  web: string | null
  address: string | null
}

/** As it is saved. `last_contact` then tells whether somebody has just contacted the gym. */
export type MarketingEntryBody = Omit<MarketingEntry, 'id' | 'last_contact'> & { last_contact: boolean }

/**
 * `MarketingEntryValues` is derived from this order, and both saving actions read their values by
 * it. A tuple written by hand has to follow when a key is moved or added.
 */
export const marketingEntryKeys = keysOf<MarketingEntryBody>()([
  'name',
  'email',
  'phone_number',
  'lat',
  'lng',
  'note',
  'last_contact',
  'locale',
  'priority',
  'status',
  'tag',
  'web',
  'address',
])
type MarketingEntryValues = Values<MarketingEntryBody, typeof marketingEntryKeys>

/** What narrows the list. */
export type MarketingEntryFilter = [locale?: string, tags?: string[], statuses?: string[]]
/**
 * The defaults stand in for undefined only. An empty filter `[]` gives empty `tags` and `statuses`
 * and an undefined `locale`, so nothing narrows the list.
 */
const filterOf = ([locale, tags = [], statuses = []]: MarketingEntryFilter) => ({ locale, tags, statuses })

export const useAdminMarketingEntries = defineStore('admin/marketing_entries', () => ({
  // A POST that only reads: the filter with its lists goes in the body, and `changesNothing` marks
  // the request accordingly.
  getMarketingEntries: (filter: MarketingEntryFilter): Answer<{ marketing_entries: MarketingEntry[] }> =>
    http.post('api/v2/admin/marketing-entries/list', filterOf(filter), { changesNothing: true }),

  storeMarketingEntry: (values: MarketingEntryValues): Answer<Messages> =>
    http.post('api/v2/admin/marketing-entries', bodyOf(marketingEntryKeys, values)),

  updateMarketingEntry: ([id, ...values]: [id: number, ...MarketingEntryValues]): Answer<Messages> =>
    http.put(path`api/v2/admin/marketing-entries/${id}`, bodyOf(marketingEntryKeys, values)),

  // `download` saves the file under the name in the answer's `content-disposition` header:
  // `filename="leads sk.csv"` is saved as "leads sk.csv".
  export: (filter: MarketingEntryFilter): Answer<Blob> =>
    download('after filename=', http.post('api/v2/admin/marketing-entries/export', filterOf(filter), bytes)),

  deleteMarketingEntry: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/admin/marketing-entries/${id}`),
}))
