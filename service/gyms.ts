import type { Category, Client, Template } from './clients'
import type { CashMovement, Order, Product, Receipt } from './products'

export interface LockerGroup {
  id: number
  name: string
  men: number
  women: number
  /** The numbers of the reserved lockers, as JSON: '["29","30"]'. */
  men_reserved: string
  women_reserved: string
  default: boolean
  hide_reserved: boolean
  /** "random", or "every_1" to "every_5". */
  allocation_type: string
}

/** Who has a locker now; a locker without a client is taken by hand, or by a card of the gym. */
export interface OccupiedLocker {
  id: number
  group: number
  gender: 'men' | 'women'
  number: number
  clientId: number | null
  /** The account that was opened with it. */
  receiptId: number | null
}

/** A gym of the demo. Records that only one resource needs are kept in its own file, by `perGym`. */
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
  /** The other fields of the gym's record. */
  profile: Record<string, unknown>
  /** Switches are the numbers 0 and 1: the text "0" would count as on in the staff client. */
  settings: Record<string, unknown>
  clients: Client[]
  categories: Category[]
  templates: Template[]
  lockerGroups: LockerGroup[]
  occupiedLockers: OccupiedLocker[]
  products: Product[]
  receipts: Receipt[]
  orders: Order[]
  cashMovements: CashMovement[]
}

/** The gym as others see it. */
export function gymRecord({ profile, ...gym }: Gym) {
  const { id, uuid, name, slug, locale, currency, franchise_id, enable_stripe_payments } = gym
  return { ...profile, id, uuid, name, slug, locale, currency, franchise_id, enable_stripe_payments }
}

/** The gym as its own staff get it. */
export const ownGymRecord = (gym: Gym) => ({
  ...gymRecord(gym),
  gym_information_notices: gym.gym_information_notices,
  gymSettings: gym.settings,
})
