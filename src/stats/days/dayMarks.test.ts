import { expect, it } from 'vitest'
import type { ClientDay } from '@/store/stats'
import { marksOf } from './dayMarks'

const beeps = (count: number) => Array.from({ length: count }, (_, id) => ({ id }))
const credit = { ticket_credit_from: 10, ticket_credit_to: 9, ticket_name: 'Gold', on_behalf_of: null }

it.each<[string, object, told: string[]]>([
  ['two check-ins', { pips: beeps(2), zero_pips: [], activities: [] }, ['good Training']],
  ['three', { pips: beeps(3) }, ['good Training', 'look 3 Multiple check-ins']],
  ['entries without payment alone', { pips: [], zero_pips: beeps(2) }, ['wrong Unpaid check-in']],
  [
    'what was done, in the order of the service',
    {
      name: 'Peter',
      activities: [
        { action: 'ticket:change', data: credit },
        { action: 'event:signout', data: { event_name: 'Yoga' } },
        { action: 'arrear', data: { arrear: '12.50' } },
      ],
      pips: beeps(1),
    },
    ['news Credit Change: 10 -> 9 (Gold)', 'look Event sign out Yoga', 'look Arrears 12.50', 'good Training'],
  ],
  [
    'what has lost its name',
    { activities: [{ action: 'ticket:charge', data: { template_name: null } }] },
    ['news Membership charge -'],
  ],
  ['nothing, as the service writes an empty map', [], []],
])('marks %s', (_, data, told) => {
  expect(marksOf({ data } as ClientDay).map(({ tone, text }) => `${tone} ${text}`)).toEqual(told)
})
