import { perGym } from '../state'

/** Companies that the gym buys from. */
export const suppliers = perGym(() => [
  {
    id: 1,
    company_name: 'Otter Drinks s.r.o.',
    owner: 'Jana Malá',
    identification_number: '11111111',
    tax_id: '2000000001',
    vat_id: 'SK2000000001',
    address: { city: 'Bratislava', street: 'Hlavná 4', postal_code: '821 09', country: 'SK' },
  },
  {
    id: 2,
    company_name: 'Hedgehog Protein a.s.',
    owner: null,
    identification_number: '22222222',
    tax_id: null,
    vat_id: null,
    address: { city: 'Brno', street: 'Hlavní 12', postal_code: '602 00', country: 'CZ' },
  },
])
