import { countOf } from '@/core/sums'
import type { SaleItem } from '@/store/client-tickets'
import type { Product } from '@/store/products'

/** What is sold along with a product, and along with that in turn. Two that ask for each other end the chain. */
function companions(id: number, products: Product[], above: number[] = []): Product[] {
  const path = [...above, id]
  const { mandatory_products: wanted = [] } = products.find((product) => product.id === id) ?? {}
  return products
    .filter((product) => wanted.includes(product.id) && !path.includes(product.id))
    .flatMap((product) => [product, ...companions(product.id, products, path)])
}

/** One piece more. What was returned and is taken again leaves no line. */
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

/** More of what is sold, until nothing is left; of what is returned at least one piece remains. */
function moved(line: SaleItem, by: number): SaleItem[] {
  const count = Number(line.count)
  if (!by || !count) return [line]
  if (count < 0) return [{ ...line, count: Math.min(count - by, -1) }]
  return count + by > 0 ? [{ ...line, count: count + by }] : []
}

/** One piece more or less of a line. What is sold along with it moves too; beside a return it stays. */
export function stepCount(lines: SaleItem[], index: number, by: 1 | -1, products: Product[]): SaleItem[] {
  const stepped = lines[index]!
  const present = products.filter(({ id }) => lines.some((line) => line.id === id))
  const along = Number(stepped.count) < 0 ? [] : companions(stepped.id, present)
  return lines.flatMap((line, at) =>
    moved(line, by * (Number(at === index) + along.filter(({ id }) => id === line.id).length)),
  )
}

type Terms = Pick<SaleItem, 'price' | 'discount'>

/** What a line still has as it was offered follows the offer of now; what staff have typed stays. */
export function follow(line: SaleItem, former: Terms, current: Terms): SaleItem {
  const termOf = (key: keyof Terms) => (Number(line[key]) === Number(former[key]) ? current[key] : line[key])
  return { ...line, price: termOf('price'), discount: termOf('discount') }
}

/** What a line is billed by; its stock may change meanwhile. */
const isSameLine = (one: SaleItem, other: SaleItem) =>
  one.id === other.id &&
  Number(one.price) === Number(other.price) &&
  Number(one.discount || 0) === Number(other.discount || 0)

const countIn = (lines: SaleItem[], line: SaleItem) =>
  lines.filter((one) => isSameLine(one, line)).reduce((sum, one) => sum + countOf(one), 0)

/** Brings what another desk has changed on an account, from `former` to `current`, into the lines as they are here. */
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
