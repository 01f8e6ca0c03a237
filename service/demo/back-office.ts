import { newestFirst } from '../lists'
import type { Service } from '../server'
import { gymOrders } from './gym-orders'
import { createGym, type Gym } from './gyms'
import { createAccount, createPerson } from './people'
import { perGym, perService } from './state'
import { at, day, minutesAgo, newId } from './time'

/** What the operators note of a gym. */
interface Marks {
  type: 'partner' | 'external' | 'unapproved'
  public: number
  kavoroed: number
  note: string | null
  maximum_upload_size: string | null
  google_place_ids: string[]
  tablets_count: number
  cards_available: number
  /** Clients who came by the gym's recommendation. */
  affiliate_referral_clients_count: number
  deleted_at: string | null
}

export const marksOf = perGym(({ id }): Marks => ({
  type: 'partner',
  public: id === 1 ? 1 : 0,
  kavoroed: 1,
  maximum_upload_size: null,
  note: id === 1 ? 'Wants a second card reader before the summer. Call Zuzana, not the reception.' : null,
  google_place_ids: id === 1 ? ['ChIJdemo-kosice'] : [],
  tablets_count: id === 1 ? 2 : 0,
  cards_available: id === 1 ? 130 : 0,
  affiliate_referral_clients_count: 0,
  deleted_at: null,
}))

interface NewGym extends Partial<Marks> {
  name: string
  slug: string
  /** The town, and the company if it is known. */
  address?: string
  company_name?: string
}

/** A new gym opens with demo members, so that it can be tried at once. */
export function openGym(service: Service, { name, slug, address, company_name, ...marks }: NewGym): Gym {
  const profile = {
    lat: null,
    lng: null,
    image: null,
    tablet_logo_path: null,
    primary_color: null,
    services: [],
    website: null,
    instagram: null,
    facebook: null,
    contact_phone: null,
    contact_email: null,
    description: null,
    address: address ?? null,
    company: company_name
      ? {
          company_name,
          identification_number: '50112233',
          vat_id: null,
          tax_id: '2120112233',
          note: null,
          address: { city: address, country: 'SK', street: 'Nábrežná 3', postal_code: '010 01' },
        }
      : null,
    invoices_link: null,
    external_ratings: [],
    affiliate_uuid: null,
    stripe_account_id: null,
    finished_stripe_onboarding: 0,
  }
  const id = Math.max(...service.gyms.map((gym) => gym.id)) + 1
  const gym = createGym(id, crypto.randomUUID(), name, slug, profile)
  Object.assign(gym, { franchise_id: null, enable_stripe_payments: 0 })
  Object.assign(marksOf(gym), marks)
  service.gyms.push(gym)
  return gym
}

/** Makes somebody a gym's owner, who gets a link to sign in. */
export function giveOwner(service: Service, gym: Gym, email: string) {
  const account = createAccount(newId(), { type: 'owner', gymId: gym.id, permissions: [] })
  const known = service.people.find((person) => person.email === email)
  if (known) known.accounts.push(account)
  else service.people.push(createPerson(newId(), email.split('@')[0]!, email, [account]))
  service.mails.push(`${service.url}/login?${new URLSearchParams({ email })}`)
}

const withOthers = perService((service) => {
  openGym(service, {
    name: 'Boulder Hall Žilina',
    slug: 'boulder-hall-zilina',
    address: 'Žilina',
    company_name: 'Boulder Hall s.r.o.',
    type: 'external',
    affiliate_referral_clients_count: 14,
  })
  openGym(service, {
    name: 'Yoga Loft Trnava',
    slug: 'yoga-loft-trnava',
    address: 'Trnava',
    type: 'unapproved',
    kavoroed: 0,
  })
  openGym(service, {
    name: 'Gym 24 Martin',
    slug: 'gym-24-martin',
    address: 'Martin',
    company_name: 'Gym 24 s.r.o.',
    deleted_at: at(-60, '12:00'),
  })
  return service.gyms
})

/** All gyms. Those that no staff of the demo work in join the others when an operator first asks for them. */
export const gymsOf = (service: Service): Gym[] => withOthers(service)

/** The gyms in which somebody works: the others order, suggest and write nothing. */
export const staffedGyms = ({ gyms, people }: Service) =>
  gyms.filter(({ id }) => people.some(({ accounts }) => accounts.some(({ gymId }) => gymId === id)))

export const franchises = perService(() => [
  { id: 1, name: 'Iron Yard' },
  { id: 2, name: 'Boulder Union' },
])

interface ApiKey {
  id: number
  name: string
  last_used_at: string | null
  permissions: string
}

export const apiKeys = perService((): ApiKey[] => [
  { id: 1, name: 'lockpoint-server', last_used_at: minutesAgo(3), permissions: 'lockpoint-server' },
  { id: 2, name: 'lockpoint-server', last_used_at: null, permissions: 'lockpoint-server' },
])

export interface Challenge {
  id: number
  name: string
  type: 'muscle_memory' | 'social_posts'
  public: boolean
  ends_at: string
  /** Who completed it; 0 can't get a reward, 2 has won. */
  participants: { client_id: number; created_at: string; reward_eligible: number }[]
}

export const isActive = ({ ends_at }: Challenge) => !ends_at || ends_at >= day()

export const challenges = perService(({ gyms }): Challenge[] => {
  const participants = (count: number, from: number) =>
    Array.from({ length: count }, (_, index) => ({
      client_id: gyms[0]!.clients[from + index * 2]!.id,
      created_at: at(-index - 1, '18:20'),
      reward_eligible: index % 4 === 3 ? 0 : 1,
    }))
  return [
    {
      id: 1,
      name: 'A year of training',
      type: 'muscle_memory',
      public: true,
      ends_at: day(18),
      participants: participants(23, 0),
    },
    {
      id: 2,
      name: 'Show your gym',
      type: 'social_posts',
      public: false,
      ends_at: '',
      participants: participants(6, 30),
    },
    {
      id: 3,
      name: 'Summer without a break',
      type: 'muscle_memory',
      public: true,
      ends_at: day(-110),
      participants: participants(9, 50).map((one, index) => (index < 2 ? { ...one, reward_eligible: 2 } : one)),
    },
  ]
})

/** What the staffed gyms ordered. */
export const allOrders = (service: Service) =>
  staffedGyms(service)
    .flatMap((gym) => gymOrders(gym).map((order) => ({ ...order, gym: { id: gym.id, name: gym.name } })))
    .sort(newestFirst)

export const unfinishedOrders = (service: Service) =>
  allOrders(service).filter(({ status }) => ['created', 'approved', 'shipped'].includes(status))
