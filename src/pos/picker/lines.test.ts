/*
 * Tables of small bills check the functions that change a bill's lines: picking a product,
 * stepping a count, and merging what another desk has changed. A bill is written as a map from
 * product id to count; `lines` turns it into sale items and `countsOf` turns the result back. The
 * order of the lines is therefore not compared, and prices and discounts only where a test reads
 * them itself.
 */
import { describe, expect, it } from 'vitest'
import type { SaleItem } from '@/store/client-tickets'
import type { Product } from '@/store/products'
import { addProduct, isSameBill, stepCount, takeOver } from './lines'

/**
 * The price equals the id, so it differs from the 9 that `lines` gives to each existing line.
 */
const product = (id: number, mandatory_products: number[] = []) =>
  ({ id, name: `#${id}`, price: id, type: 'goods', sum: 5, mandatory_products }) as Product
/** Water must be sold with a deposit and a cup, and the cup with a deposit, too. 5 and 6 require each other. */
const [WATER, DEPOSIT, CUP] = [1, 2, 3]
const products = [product(WATER, [DEPOSIT, CUP]), product(DEPOSIT), product(CUP, [DEPOSIT]), product(4)]
// Product 7 requires itself and 99, which isn't in the list. Product 8 names its companion as a
// text instead of a number.
products.push(product(5, [6]), product(6, [5]), product(7, [7, 99]), product(8, ['4' as never]))

/**
 * Number-like keys come in ascending order, whatever order they are written in. The line with the
 * lowest id is thus at index 0.
 */
const lines = (counts: Record<number, SaleItem['count']>) =>
  Object.entries(counts).map(([id, count]) => ({ id: Number(id), price: 9, discount: 15, count }) as SaleItem)
const countsOf = (all: SaleItem[]) => Object.fromEntries(all.map(({ id, count }) => [id, count]))
const find = (id: number) => products.find((one) => one.id === id)!

describe('picking a product', () => {
  // Water brings two deposits: one of its own and one for the cup. A return counts up towards
  // zero, so -2 becomes -1, and -1 becomes 0, which removes the line.
  it.each([
    ['adds a line', {}, 4, { 4: 1 }],
    ['adds a piece to its line', { 4: 2 }, 4, { 4: 3 }],
    ['adds a piece to a typed count', { 4: '2' }, 4, { 4: 3 }],
    ['takes an emptied count for one piece', { 4: '' }, 4, { 4: 2 }],
    ['takes a piece off a return', { 4: -2 }, 4, { 4: -1 }],
    ['removes a return of one piece', { 4: -1 }, 4, {}],
    ['adds what must be sold with it', {}, WATER, { [WATER]: 1, [DEPOSIT]: 2, [CUP]: 1 }],
    ['adds it also when its id comes as a text', {}, 8, { 8: 1, 4: 1 }],
    ['adds two products that require each other once', {}, 5, { 5: 1, 6: 1 }],
    ['ignores that it requires itself and a deleted product', {}, 7, { 7: 1 }],
  ])('%s', (_, before, id, after) => expect(countsOf(addProduct(lines(before), find(id), products))).toEqual(after))

  it('takes the current price and discount, and leaves those of other lines', () => {
    const all = addProduct(lines({ 4: 1 }), find(WATER), products, ({ id }) => id * 10)
    expect(all.map(({ id, price, discount }) => [id, price, discount])).toEqual([
      [4, 9, 15],
      [WATER, 1, 10],
      [DEPOSIT, 2, 20],
      [CUP, 3, 30],
    ])
  })
})

// Index 0 is stepped in each row. Companions change only if they are on the bill already: Water
// with a deposit but no cup adds no cup. `as const` keeps 1 and -1 as the exact types that
// `stepCount` asks for.
it.each([
  ['one piece more', { 4: 1 }, 1, { 4: 2 }],
  ['one piece less', { 4: 3 }, -1, { 4: 2 }],
  ['the last piece removes the line', { 4: 1 }, -1, {}],
  ['returns one piece more', { 4: -1 }, 1, { 4: -2 }],
  ['a return keeps one piece', { 4: -1 }, -1, { 4: -1 }],
  ['adds what must be sold with it', { [WATER]: '1', [DEPOSIT]: 1 }, 1, { [WATER]: 2, [DEPOSIT]: 2 }],
  ['the last piece takes along what was sold with it', { [WATER]: 1, [DEPOSIT]: 3 }, -1, { [DEPOSIT]: 2 }],
  ['a return leaves other lines alone', { [WATER]: -1, [DEPOSIT]: 1 }, 1, { [WATER]: -2, [DEPOSIT]: 1 }],
  ['leaves an emptied count in another line', { [WATER]: 1, [DEPOSIT]: '' }, 1, { [WATER]: 2, [DEPOSIT]: '' }],
] as const)('plus and minus in a line: %s', (_, before, by, after) =>
  expect(countsOf(stepCount(lines(before), 0, by, products))).toEqual(after),
)

// The difference between `former` and `current` is added to `edited`. From 1 to 3 is two more, so
// an edited 2 becomes 4. Three fewer with only one left here removes the line instead of making it
// a return of two.
it.each([
  ['nothing', { 1: 2 }, { 1: 2 }, { 4: 1 }, { 4: 1 }],
  ['a new line', {}, { 1: 2 }, { 4: 1 }, { 4: 1, 1: 2 }],
  ['more pieces of a line that is also changed here', { 1: 1 }, { 1: 3 }, { 1: 2 }, { 1: 4 }],
  ['what was paid elsewhere', { 1: 1, 4: 1 }, {}, { 1: 1, 4: 2 }, { 4: 1 }],
  ['less of what was removed here, too', { 1: 2 }, { 1: 1 }, {}, {}],
  ['more of what was removed here', { 1: 2 }, { 1: 3 }, {}, { 1: 1 }],
  ['more pieces removed than are left here', { 1: 3 }, {}, { 1: 1 }, {}],
])('takes over from another desk: %s', (_, former, current, edited, after) => {
  // The arguments are in another order than the table's columns: the edited lines come first.
  expect(countsOf(takeOver(lines(edited), lines(former), lines(current)))).toEqual(after)
  // Comparing the texts is enough here, since the keys are sorted and the counts are plain
  // numbers.
  expect(isSameBill(lines(former), lines(current))).toBe(JSON.stringify(former) === JSON.stringify(current))
})
