/*
 * Reads and writes the gym's suppliers. One ordered list of keys both types the positional values
 * of a save and names them again in the request body, so storing and updating share the same form.
 */
import { defineStore } from 'pinia'
import { bodyOf, http, keysOf, path, type Answer, type Messages, type Values } from '@/platform/http'
import type { Address } from './clients'

/** A company that the gym buys from. */
export interface Supplier {
  id: number
  company_name: string
  owner: string | null
  identification_number: string | null
  tax_id: string | null
  vat_id: string | null
  address: Address | null
}

/** A supplier as it is saved: the address stands among the other keys. */
export type SupplierBody = Omit<Supplier, 'id' | 'address'> & Address

/**
 * The order matters: values are paired with keys by position, so a caller should build them with
 * this same list, as `valuesOf` does.
 */
export const supplierKeys = keysOf<SupplierBody>()([
  'company_name',
  'owner',
  'identification_number',
  'tax_id',
  'vat_id',
  'city',
  'street',
  'postal_code',
  'country',
])
type SupplierValues = Values<SupplierBody, typeof supplierKeys>

export const useSuppliers = defineStore('suppliers', () => ({
  getSuppliers: (): Answer<{ suppliers: Supplier[] }> => http.get('api/v2/owner/warehouse/suppliers'),

  storeSupplier: (values: SupplierValues): Answer<Messages> =>
    http.post('api/v2/owner/warehouse/suppliers', bodyOf(supplierKeys, values)),

  // The id comes first and is split off for the address; the remaining values line up with
  // `supplierKeys` from "company_name" on.
  updateSupplier: ([id, ...values]: [id: number, ...SupplierValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/warehouse/suppliers/${id}`, bodyOf(supplierKeys, values)),

  deleteSupplier: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/warehouse/suppliers/${id}`),
}))
