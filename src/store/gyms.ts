import type { GymSettings } from './settings'

/** The gym of an account. */
export interface Gym {
  id: number
  uuid: string
  name: string
  slug: string
  locale: string
  currency: string
  franchise_id: number | null
  enable_stripe_payments: boolean | number
  gym_information_notices?: string[]
  gymSettings: GymSettings
}
