/*
 * Checks how `shareWidth` divides a table's width among three columns.
 */
import { expect, it } from 'vitest'
import { shareWidth } from './useColumnWidths'

const name = { least: 140, enough: 260 }
const amount = { least: 80, enough: 120 }

// The least widths add up to 300, the sufficient ones to 500: 400 gives each column half its
// difference, 1000 doubles the sufficient widths.
it.each([
  ['gives nothing when there is no room for all columns', 299, undefined],
  ['first gives each column its least width', 300, [140, 80, 80]],
  ['then comes nearer to the width that is enough', 400, [200, 100, 100]],
  ['shares out what is left over', 1000, [520, 240, 240]],
])('%s', (_, width, shares) => {
  expect(shareWidth(width, [name, amount, amount])).toEqual(shares)
})
