import { perGym } from '../state'

/** Companies that the gym buys from. */
export const suppliers = perGym(() => [
  {
    id: 1,
    company_name: 'Fit Drinks s.r.o.',
    owner: 'Jana Malá',
    identification_number: '51234567',
    tax_id: '2120000001',
    vat_id: 'SK2120000001',
    address: { city: 'Bratislava', street: 'Priemyselná 4', postal_code: '821 09', country: 'SK' },
  },
  {
    id: 2,
    company_name: 'Protein Trade a.s.',
    owner: null,
    identification_number: '47654321',
    tax_id: null,
    vat_id: null,
    address: { city: 'Brno', street: 'Veveří 12', postal_code: '602 00', country: 'CZ' },
  },
])
