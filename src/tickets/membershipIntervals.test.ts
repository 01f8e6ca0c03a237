import { expect, it } from 'vitest'
import { intervalsOf, takesInstalments } from './membershipIntervals'

const monthly = ['monthly']
const quarterly = ['monthly', 'quarterly']
const all = ['monthly', 'quarterly', 'half_yearly']

it.each([
  ['92', false, []],
  ['93', true, []],
  ['94', true, monthly],
  ['182', true, monthly],
  ['183', true, quarterly],
  ['365.00', true, quarterly],
  ['366', true, all],
  [-1, false, []],
  ['-2', true, monthly],
  [-3, true, quarterly],
  ['-4.00', true, all],
])('a period with the credit %s takes instalments: %s, %s', (credit, takes, intervals) => {
  expect([takesInstalments({ type: 'period', credit }), intervalsOf({ type: 'period', credit })]).toEqual([
    takes,
    intervals,
  ])
  expect([takesInstalments({ type: 'enters', credit }), intervalsOf({ type: 'enters', credit })]).toEqual([false, []])
})
