import { expect, it } from 'vitest'
import type { LockerBoardGroup } from '@/store/lockers'
import { columns, lockersOf, withCheckIn } from './board'

const [men, women] = columns
const groups: LockerBoardGroup[] = [
  {
    id: 3,
    name: 'Fitness',
    hide_reserved: true,
    menLockers: { 1: 'reserved', 2: 'free', 10: { receipt_id: 7 } },
    womenLockers: { 2: 'free' },
  },
]
const anna = { id: 8, name: 'Anna', gender: 'woman' }
const boris = { id: 9, name: 'Boris', gender: 'man' }

it.each<[what: string, push: object, men: unknown[], women: unknown[]]>([
  ['a check-in', { user: anna, inout: 'in', locker_number: 2 }, ['free', { receipt_id: 7 }], ['Anna']],
  ['a check-out', { user: boris, inout: 'out', locker_number: '10' }, ['free', 'free'], ['free']],
  [
    'a check-in in another group',
    { user: boris, inout: 'in', locker_group: 4, locker_number: 2 },
    ['free', { receipt_id: 7 }],
    ['free'],
  ],
  [
    'a check-in with an unknown number',
    { user: anna, inout: 'in', locker_number: 10 },
    ['free', { receipt_id: 7 }],
    ['free'],
  ],
  [
    'a check-in without a locker',
    { user: anna, inout: 'in', locker_number: null },
    ['free', { receipt_id: 7 }],
    ['free'],
  ],
  [
    'a check-in without a gender',
    { user: { id: 1 }, inout: 'in', locker_number: 2 },
    ['free', { receipt_id: 7 }],
    ['free'],
  ],
])('%s changes no locker but its own', (_, push, ofMen, ofWomen) => {
  const [group] = withCheckIn(groups, { type: 'PipNotification', locker_group: 3, ...push })
  const states = (column: typeof men | typeof women) =>
    lockersOf(group!, column).map(({ locker }) =>
      typeof locker === 'object' && locker.client_id ? locker.client_name : locker,
    )
  expect([states(men), states(women)]).toEqual([ofMen, ofWomen])
})

it.each<[what: string, push: object, men: unknown[]]>([
  ['leaves', { inout: 'out', locker_number: 2 }, ['free', 'free', 'free']],
  ['leaves without a locker', { inout: 'out', locker_number: null }, ['free', 'free', 'free']],
  ['chooses a membership', { inout: 'in', locker_number: 2 }, ['free', 9, 'free']],
])('a client who got another locker at another desk and %s no longer has the former one', (_, push, ofMen) => {
  const outdated = [{ ...groups[0]!, menLockers: { 1: { client_id: 9 }, 2: 'free', 3: 'free' } as const }]
  const [group] = withCheckIn(outdated, { type: 'PipNotification', locker_group: 3, user: boris, ...push })
  const holders = lockersOf(group!, men).map(({ locker }) => (typeof locker === 'object' ? locker.client_id : locker))
  expect(holders).toEqual(ofMen)
})
