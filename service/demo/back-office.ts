import { perGym, perService } from '../state'
import { at, day, minutesAgo } from '../time'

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

export interface NewGym extends Partial<Marks> {
  name: string
  slug: string
  /** The town, and the company if it is known. */
  address?: string
  company_name?: string
}

/** Gyms in which no staff of the demo work. */
export const otherGyms = (): NewGym[] => [
  {
    name: 'Walrus Boulders Žilina',
    slug: 'walrus-boulders-zilina',
    address: 'Žilina',
    company_name: 'Walrus Boulders s.r.o.',
    type: 'external',
    affiliate_referral_clients_count: 14,
  },
  {
    name: 'Heron Yoga Trnava',
    slug: 'heron-yoga-trnava',
    address: 'Trnava',
    type: 'unapproved',
    kavoroed: 0,
  },
  {
    name: 'Badger Gym Martin',
    slug: 'badger-gym-martin',
    address: 'Martin',
    company_name: 'Badger Gym s.r.o.',
    deleted_at: at(-60, '12:00'),
  },
]

export const franchises = perService(() => [
  { id: 1, name: 'Iron Vole' },
  { id: 2, name: 'Walrus Union' },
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
