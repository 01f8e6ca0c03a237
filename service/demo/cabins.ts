import { perGym } from '../state'

interface Cabin {
  id: number
  name: string
  minutes: number
}

export const cabins = perGym((): Record<'sauna' | 'solarium', Cabin[]> => ({
  sauna: [
    { id: 1, name: 'Finnish sauna', minutes: 60 },
    { id: 2, name: 'Steam bath', minutes: 45 },
  ],
  solarium: [
    { id: 3, name: 'Solarium 1', minutes: 10 },
    { id: 4, name: 'Solarium 2 (standing)', minutes: 8 },
  ],
}))
