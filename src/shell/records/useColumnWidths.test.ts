import { expect, it } from 'vitest'
import { shareWidth } from './useColumnWidths'

const name = { least: 140, enough: 260 }
const amount = { least: 80, enough: 120 }

it.each([
  ['has no room for all', 299, undefined],
  ['gives each what it needs first', 300, [140, 80, 80]],
  ['then what it uses', 400, [200, 100, 100]],
  ['and shares the rest', 1000, [520, 240, 240]],
])('%s', (_, width, shares) => {
  expect(shareWidth(width, [name, amount, amount])).toEqual(shares)
})
