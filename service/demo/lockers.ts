import type { LockerGroup } from '../gyms'

export const createLockerGroups = (gymId: number): LockerGroup[] => [
  {
    id: gymId * 10,
    name: 'Fitness',
    men: 30,
    women: 30,
    men_reserved: '["29","30"]',
    women_reserved: '["30"]',
    default: true,
    hide_reserved: false,
    allocation_type: 'every_1',
  },
  {
    id: gymId * 10 + 1,
    name: 'Wellness',
    men: 12,
    women: 12,
    men_reserved: '["1"]',
    women_reserved: '[]',
    default: false,
    hide_reserved: true,
    allocation_type: 'random',
  },
]
