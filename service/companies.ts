import type { Call } from './calls'
import { perGym } from './state'

/** The keys of a request that changes a company. */
export const COMPANY = 'company_name! identification_number vat_id tax_id note city country street postal_code'

/** Makes the record of a company, whose address is a record of its own. */
export const companyOf = ({ city, country, street, postal_code, ...company }: Call['body']) => ({
  ...company,
  address: { city, country, street, postal_code },
})

/** Where orders of goods go. Everything else is billed to the gym's own company. */
export const shipping = perGym((): { company: object | null } => ({ company: null }))
