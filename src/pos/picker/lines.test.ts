import { describe, expect, it } from 'vitest'
import type { SaleItem } from '@/store/client-tickets'
import type { Product } from '@/store/products'
import { addProduct, isSameBill, stepCount, takeOver } from './lines'

const product = (id: number, mandatory_products: number[] = []) =>
  ({ id, name: `#${id}`, price: id, type: 'goods', sum: 5, mandatory_products }) as Product
/** Water comes in a bottle with a deposit and a cup, and the cup has a deposit, too; 5 and 6 ask for each other. */
const [WATER, DEPOSIT, CUP] = [1, 2, 3]
const products = [product(WATER, [DEPOSIT, CUP]), product(DEPOSIT), product(CUP, [DEPOSIT]), product(4)]
products.push(product(5, [6]), product(6, [5]), product(7, [7, 99]))

const lines = (counts: Record<number, SaleItem['count']>) =>
  Object.entries(counts).map(([id, count]) => ({ id: Number(id), price: 9, discount: 15, count }) as SaleItem)
const countsOf = (all: SaleItem[]) => Object.fromEntries(all.map(({ id, count }) => [id, count]))
const find = (id: number) => products.find((one) => one.id === id)!

describe('a picked product', () => {
  it.each([
    ['a new one', {}, 4, { 4: 1 }],
    ['one more', { 4: 2 }, 4, { 4: 3 }],
    ['typed counts', { 4: '2' }, 4, { 4: 3 }],
    ['an emptied count', { 4: '' }, 4, { 4: 2 }],
    ['a return that is taken again', { 4: -2 }, 4, { 4: -1 }],
    ['the last one returned', { 4: -1 }, 4, {}],
    ['what is sold along with it', {}, WATER, { [WATER]: 1, [DEPOSIT]: 2, [CUP]: 1 }],
    ['two that ask for each other', {}, 5, { 5: 1, 6: 1 }],
    ['itself, and one that is gone', {}, 7, { 7: 1 }],
  ])('%s', (_, before, id, after) => expect(countsOf(addProduct(lines(before), find(id), products))).toEqual(after))

  it('has its price and discount; a line keeps its own', () => {
    const all = addProduct(lines({ 4: 1 }), find(WATER), products, ({ id }) => id * 10)
    expect(all.map(({ id, price, discount }) => [id, price, discount])).toEqual([
      [4, 9, 15],
      [WATER, 1, 10],
      [DEPOSIT, 2, 20],
      [CUP, 3, 30],
    ])
  })
})

it.each([
  ['more', { 4: 1 }, 1, { 4: 2 }],
  ['less', { 4: 3 }, -1, { 4: 2 }],
  ['the last one', { 4: 1 }, -1, {}],
  ['more returned', { 4: -1 }, 1, { 4: -2 }],
  ['less returned, but one', { 4: -1 }, -1, { 4: -1 }],
  ['more with what goes along', { [WATER]: '1', [DEPOSIT]: 1 }, 1, { [WATER]: 2, [DEPOSIT]: 2 }],
  ['the last one with one of what goes along', { [WATER]: 1, [DEPOSIT]: 3 }, -1, { [DEPOSIT]: 2 }],
  ['a return alone', { [WATER]: -1, [DEPOSIT]: 1 }, 1, { [WATER]: -2, [DEPOSIT]: 1 }],
  ['beside an emptied count', { [WATER]: 1, [DEPOSIT]: '' }, 1, { [WATER]: 2, [DEPOSIT]: '' }],
] as const)('a step: %s', (_, before, by, after) =>
  expect(countsOf(stepCount(lines(before), 0, by, products))).toEqual(after),
)

it.each([
  ['nothing', { 1: 2 }, { 1: 2 }, { 4: 1 }, { 4: 1 }],
  ['a new line', {}, { 1: 2 }, { 4: 1 }, { 4: 1, 1: 2 }],
  ['more of one that is being changed here', { 1: 1 }, { 1: 3 }, { 1: 2 }, { 1: 4 }],
  ['what was paid elsewhere', { 1: 1, 4: 1 }, {}, { 1: 1, 4: 2 }, { 4: 1 }],
  ['less of what is gone here, too', { 1: 2 }, { 1: 1 }, {}, {}],
  ['more of what is gone here', { 1: 2 }, { 1: 3 }, {}, { 1: 1 }],
  ['less than what is left here', { 1: 3 }, {}, { 1: 1 }, {}],
])('takes over from another desk: %s', (_, former, current, here, after) => {
  expect(countsOf(takeOver(lines(here), lines(former), lines(current)))).toEqual(after)
  expect(isSameBill(lines(former), lines(current))).toBe(JSON.stringify(former) === JSON.stringify(current))
})
