import { beforeEach, expect, it } from 'vitest'
import { useRoot } from '@/store'
import { amountsOf, changeOf, totalOf, unitDiscount, writeCash, writeChange } from './sums'

const line = (price: number | string, count?: number | string | null, discount: number | string = 0) => ({
  price,
  count,
  discount,
})
const rounds = (cash_register_round_decimals: string) => (useRoot().gymSettings = { cash_register_round_decimals })
beforeEach(() => rounds('2'))

it.each([
  ['a piece', line(2.5, 1), 2.5],
  ['texts of the service', line('2.50', '3', '10'), 6.75],
  ['a return', line(2, -2, 50), -2],
  ['no count', line(4, null), 4],
  ['an emptied count', line(4, ''), 4],
  ['an emptied price', line('', 2), 0],
  ['an emptied discount', line(3, 1, ''), 3],
  ['half a percent, which does not count', line(10, 1, '12.9'), 8.8],
  ['a part of a piece', line(3, 0.5), 1.5],
])('a line of %s', (_, billLine, total) => expect(amountsOf([billLine])).toEqual([total]))

it('gives the discount on one piece', () => expect(unitDiscount(line('19.90', 3, 25))).toBeCloseTo(4.975, 9))

it.each([
  ['nothing', [], 0],
  ['what binary fractions miss', [line(0.1, 1), line(0.2, 1), line(0.3, -1)], 0],
  ['lines that are not rounded one by one', [line(0.33, 1, 50), line(0.33, 1, 50)], 0.33],
])('the total of %s', (_, lines, total) => expect(totalOf(lines)).toBe(total))

it.each([
  ['what is sold', [1.5, 1.5, 3], [1.28, 1.27, 3]],
  ['what is brought back', [-1.5, -1.5, -3], [-1.28, -1.27, -3]],
  ['an exchange', [-1.5, 3], [-1.27, 3]],
])('the lines of %s add up to the total', (_, prices, amounts) => {
  const lines = prices.map((price) => line(price, 1, Math.abs(price) === 1.5 ? 15 : 0))
  expect(amountsOf(lines)).toEqual(amounts)
  expect(totalOf(lines)).toBeCloseTo(
    amounts.reduce((sum, amount) => sum + amount),
    9,
  )
})

it.each([
  ['5', 5, 2.44, '2.55'],
  ['0', 5, 2.44, '3'],
  ['1', 5, 2.45, '2.5'],
  ['0', 2.5, 1, '1.50'],
  ['1', 2.05, 1.4, '0.65'],
  ['2', '2.44', 2.44, '0.00'],
  ['2', 1, 2, undefined],
  ['2', '', 2, undefined],
  ['2', null, 0, undefined],
  ['2', 0, -3, '3.00'],
  ['2', 'two', 1, undefined],
])('rounding "%s": %s paid for %s gives back %s', (rounding, paid, total, change) => {
  rounds(rounding)
  const back = changeOf(paid, total)
  expect(back === undefined ? undefined : writeChange(back)).toBe(change)
})

it.each([
  ['1', 1.15, '1.2'],
  ['2', 1.005, '1.01'],
  ['5', 2.44, '2.44'],
])('with the rounding "%s" an amount of cash of %s is written as %s', (rounding, total, text) => {
  rounds(rounding)
  expect(writeCash(total)).toBe(text)
})
