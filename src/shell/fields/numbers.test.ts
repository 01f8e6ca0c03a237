import { expect, it } from 'vitest'
import { readNumber, writeNumber } from './numbers'

it.each([
  ['7,5', 'sk', 7.5],
  ['7.5', 'sk', 7.5],
  ['1 250,90', 'sk', 1250.9],
  ['-3', 'sk', -3],
  [',5', 'sk', 0.5],
  ['7,', 'sk', 7],
  ['0', 'sk', 0],
  ['1,250', 'sk', 1.25],
  ['1,250.90', 'sk', undefined],
  ['1e3', 'sk', undefined],
  ['12 €', 'sk', undefined],
  ['1,250', 'en', 1250],
  ['-12,500.90', 'en', -12500.9],
  ['1,25', 'en', 1.25],
  ['0,125', 'en', 0.125],
  ['1,25,000', 'en', undefined],
  ['1,250', null, 1.25],
])('reads "%s" in "%s" as %s', (text, language, number) => expect(readNumber(text, language)).toBe(number))

it.each([
  ['12.50', 2, '12.50'],
  [1250, 2, '1250.00'],
  [7.5, 0, '7.5'],
  [3, 0, '3'],
])('writes %s with %s decimals as "%s"', (value, decimals, text) => expect(writeNumber(value, decimals)).toBe(text))
