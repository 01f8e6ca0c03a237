import type { Gym } from '../gyms'
import { perGym } from '../state'

interface Connection {
  id: number
  cloud_id: string
  eet_subject_name: string | null
  branches: { id: number; name: string }[]
  categories: { name: string }[]
}

export const connect = (gym: Gym, id: number, cloud_id: string): Connection => ({
  id,
  cloud_id,
  eet_subject_name: null,
  branches: [
    { id: 1, name: 'Reception' },
    { id: 2, name: 'Bar' },
  ],
  categories: [...new Set(gym.products.flatMap(({ category }) => category ?? []))].map((name) => ({ name })),
})

/** The point of sale that issues the gym's receipts. */
export const dotypos = perGym((gym): { connection: Connection | null } => ({
  connection: gym.id === 1 ? { ...connect(gym, 1, '100000001'), eet_subject_name: 'Iron Vole s.r.o.' } : null,
}))
