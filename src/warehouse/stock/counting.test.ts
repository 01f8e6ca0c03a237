/*
 * Compares typed counts with a known stock; text that isn't a number counts as 0, and so does a
 * missing stock.
 */
import { expect, it } from 'vitest'
import { writeChange } from './counting'

it.each([
  ['3', 5, '-2'],
  ['5', 5, '+0'],
  ['2,5', 5, '-2.5'],
  ['dozen', 5, '-5'],
  ['0.3', 0.1, '+0.2'],
  ['4', null, '+4'],
  ['1 200', 1000, '+200'],
])('a count of "%s" changes a stock of %s by %s', (text, stock, change) =>
  expect(writeChange(text, stock)).toBe(change),
)
