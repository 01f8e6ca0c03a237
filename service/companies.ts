import type { Call } from './calls'
import { perGym } from './state'

/** The keys of a request that changes a company. */
export const COMPANY = 'company_name! identification_number vat_id tax_id note city country street postal_code'

/** Makes the record of a company, whose address is a record of its own. */
export const companyOf = ({ city, country, street, postal_code, ...company }: Call['body']) => ({
  ...company,
  address: { city, country, street, postal_code },
})

/** The companies beside the gym's own: the shipping address and the one on documents of online payments. */
export const companies = perGym((): Record<string, object | null> => ({ shipping: null, invoicing: null }))
