import { countOf } from '@/core/sums'
import type { SaleItem } from '@/store/client-tickets'
import type { Product } from '@/store/products'

/**
 * The products that must be sold with a product, and those that must be sold with these in turn. Products may require
 * each other, so those in `above`, from which the search has come, are left out. Otherwise it would never end.
 */
function companions(id: number, products: Product[], above: number[] = []): Product[] {
  const path = [...above, id]
  const { mandatory_products: wanted = [] } = products.find((product) => product.id === id) ?? {}
  return products
    .filter((product) => wanted.some((one) => Number(one) === product.id) && !path.includes(product.id))
    .flatMap((product) => [product, ...companions(product.id, products, path)])
}

/** Adds a piece to a line. A return of one piece becomes 0, and its line is removed. */
const oneMore = (line: SaleItem) => {
  const count = countOf(line) + 1
  return count ? [{ ...line, count }] : []
}

function addOne(lines: SaleItem[], product: Product, discount: number): SaleItem[] {
  const index = lines.findIndex(({ id }) => id === product.id)
  if (index >= 0) return lines.flatMap((line, at) => (at === index ? oneMore(line) : [line]))
  const { id, name, price, dotypos_foreign_id, type, sum } = product
  return [...lines, { id, name, price, dotypos_foreign_id, type, sum, discount, count: 1 }]
}

/** Adds one piece of a product with what must be sold along with it. */
export const addProduct = (
  lines: SaleItem[],
  product: Product,
  products: Product[],
  discountOf: (product: Product) => number = () => 0,
) => [product, ...companions(product.id, products)].reduce((all, one) => addOne(all, one, discountOf(one)), lines)

/**
 * Adds `by` pieces to a line, or takes them off. A line with nothing left is removed. In a return, whose count is
 * negative, `by` counts what is returned, and at least one piece stays.
 */
function changeCount(line: SaleItem, by: number): SaleItem[] {
  const count = Number(line.count)
  if (!by || !count) return [line]
  if (count < 0) return [{ ...line, count: Math.min(count - by, -1) }]
  return count + by > 0 ? [{ ...line, count: count + by }] : []
}

/** Changes a line by one piece, and what must be sold with it as well. In a return, only the line itself changes. */
export function stepCount(lines: SaleItem[], index: number, by: 1 | -1, products: Product[]): SaleItem[] {
  const stepped = lines[index]!
  const present = products.filter(({ id }) => lines.some((line) => line.id === id))
  const along = Number(stepped.count) < 0 ? [] : companions(stepped.id, present)
  return lines.flatMap((line, at) =>
    changeCount(line, by * (Number(at === index) + along.filter(({ id }) => id === line.id).length)),
  )
}

type Terms = Pick<SaleItem, 'price' | 'discount'>

/** Gives a line the current price and discount, but keeps what staff have typed themselves. */
export function updateTerms(line: SaleItem, former: Terms, current: Terms): SaleItem {
  const termOf = (key: keyof Terms) => (Number(line[key]) === Number(former[key]) ? current[key] : line[key])
  return { ...line, price: termOf('price'), discount: termOf('discount') }
}

/** Whether two lines have the same product at the same price. Their other values, such as the stock, don't matter. */
const isSameLine = (one: SaleItem, other: SaleItem) =>
  one.id === other.id &&
  Number(one.price) === Number(other.price) &&
  Number(one.discount || 0) === Number(other.discount || 0)

const countIn = (lines: SaleItem[], line: SaleItem) =>
  lines.filter((one) => isSameLine(one, line)).reduce((sum, one) => sum + countOf(one), 0)

/** Adds to the lines that are edited here what another desk has changed on the account, from `former` to `current`. */
export const takeOver = (lines: SaleItem[], former: SaleItem[], current: SaleItem[]) =>
  [...current, ...former]
    .filter((line, at, all) => all.findIndex((one) => isSameLine(one, line)) === at)
    .reduce((all, line) => {
      const more = countIn(current, line) - countIn(former, line)
      const index = all.findIndex((one) => isSameLine(one, line))
      if (!more) return all
      if (index < 0) return more > 0 ? [...all, { ...line, count: more }] : all
      const before = countOf(all[index]!)
      const count = before + more
      const isGone = !count || (count < 0 && before > 0)
      return isGone ? all.toSpliced(index, 1) : all.with(index, { ...all[index]!, count })
    }, lines)

export const isSameBill = (one: SaleItem[], other: SaleItem[]) =>
  [...one, ...other].every((line) => countIn(one, line) === countIn(other, line))
