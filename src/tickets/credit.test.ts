import { expect, it } from 'vitest'
import { creditState, entriesOf, mostToChange } from './credit'

it.each([
  [51, 100, 'good'],
  ['50.00', '100.00', 'low'],
  [1, 100, 'low'],
  [0, 100, 'empty'],
  [-5, 100, 'empty'],
  [0, 0, 'empty'],
  [-5, 0, 'empty'],
  [5, 0, 'good'],
])('credit %s of %s is %s', (credit, full, state) => {
  expect(creditState(credit, full)).toBe(state)
})

it.each([
  ['25.00', '10.00', 3],
  [13.5, 4.5, 3],
  [-25, 10, -3],
  [0, 10, 0],
  [3, 0, 3],
])('%s at %s an entry are %s entries', (amount, cost, entries) => {
  expect(entriesOf({ cost }, amount)).toBe(entries)
})

it.each([
  ['days of a period', { credit: 10, full_credit: 30, cost: 1 }, 10, 20],
  ['entries of money', { credit: '300.00', full_credit: '1000.00', cost: '100.00' }, 3, 7],
  ['parts of a unit', { credit: 0.3, full_credit: 1, cost: 0.1 }, 3, 7],
  ['a full ticket', { credit: 10, full_credit: 10, cost: 1 }, 10, 0],
  ['a debt', { credit: -9, full_credit: 45, cost: 4.5 }, 0, 12],
  ['more than full', { credit: 12, full_credit: 10, cost: 1 }, 12, 0],
  ['no cost', { credit: 2, full_credit: 5, cost: 0 }, 2, 3],
])('offers whole units within what the ticket holds: %s', (_, ticket, minus, plus) => {
  expect([mostToChange(ticket, 'minus'), mostToChange(ticket, 'plus')]).toEqual([minus, plus])
})
