/** A gym of the demo, with everything that its staff see and change. */
export interface Gym {
  id: number
  uuid: string
  name: string
  slug: string
  locale: string
  currency: string
  franchise_id: number | null
  enable_stripe_payments: number
  gym_information_notices: string[]
  /** Typed, as the signed-in client gets them: the text "0" would count as on. */
  settings: Record<string, unknown>
}

const settings = () => ({
  date_format: 'DD.MM.YYYY',
  time_format: '24h',
  week_start: 1,
  employees: 1,
  warehouse: 1,
  events: 1,
  reservables: 1,
  lockers: 1,
})

export function createGyms(): Gym[] {
  const shared = {
    locale: 'sk',
    currency: 'EUR',
    franchise_id: 1,
    enable_stripe_payments: 1,
    gym_information_notices: [],
  }
  return [
    {
      ...shared,
      id: 1,
      uuid: '5d0f6a1e-4c58-4f0a-9b1c-7a1d2f3e4b5c',
      name: 'Iron Yard Košice',
      slug: 'iron-yard-kosice',
      settings: settings(),
    },
    {
      ...shared,
      id: 2,
      uuid: '8b7e2c90-1f34-4d6b-a2e5-3c9d8f7a6b41',
      name: 'Iron Yard Prešov',
      slug: 'iron-yard-presov',
      settings: settings(),
    },
  ]
}
