import { suppliers } from '../demo/suppliers'
import { plainList } from '../lists'

export default plainList({
  path: 'api/v2/owner/warehouse/suppliers',
  key: 'suppliers',
  rows: suppliers,
  keys: 'company_name! owner? identification_number? tax_id? vat_id? city? street? postal_code? country?',
  read: ({ city, street, postal_code, country, ...supplier }) => ({
    ...supplier,
    address: { city, street, postal_code, country },
  }),
})
