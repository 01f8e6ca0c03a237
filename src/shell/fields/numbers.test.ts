import { expect, it } from 'vitest'
import { readMoney, readNumber, writeNumber } from './numbers'

it.each([
  ['7,5', 7.5],
  ['7.5', 7.5],
  ['1 250,90', 1250.9],
  ['-3', -3],
  [',5', 0.5],
  ['7,', 7],
  ['0', 0],
  ['1,250.90', undefined],
  ['1e3', undefined],
  ['12 €', undefined],
])('reads "%s" as %s', (text, number) => expect(readNumber(text)).toBe(number))

it.each([
  ['1,250', 'en', 1250],
  ['-12,500.90', 'en', -12500.9],
  ['1,25', 'en', 1.25],
  ['0,125', 'en', 0.125],
  ['1,25,000', 'en', undefined],
  ['1,250', 'sk', 1.25],
])('reads the amount "%s" in "%s" as %s', (text, language, amount) => expect(readMoney(text, language)).toBe(amount))

it.each([
  ['12.50', 'sk', 2, '12,50'],
  [1250, 'sk', 2, '1250,00'],
  [7.5, 'en', 0, '7.5'],
  [3, 'cs', 0, '3'],
])('writes %s in "%s" with %s decimals as "%s"', (value, language, decimals, text) =>
  expect(writeNumber(value, language, decimals)).toBe(text),
)
