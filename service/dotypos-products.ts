import { refuse } from './calls'
import type { Gym } from './gyms'
import { find, page } from './lists'
import { newProduct, type Product } from './products'
import { perGym } from './state'
import { withoutVat } from './stock'
import { cents } from './till'

/** A product as the point of sale keeps it. */
interface DotyposProduct {
  id: number
  name: string
  priceWithoutVat: string
  /** Set once it is linked to one of the gym's. */
  externalId: string | null
}

interface Choice extends DotyposProduct {
  synchronize?: boolean
  selectedSync: number | null
  internalType: Product['type']
}

const VAT = 20
const PAGE_SIZE = 10
/** Products that only the point of sale has. */
const unlinkedNames = 'Kombucha ginger,Kombucha lemon,Rice cakes,Apple,Sports tape,Yoga mat,Padlock,Soap'.split(',')

const catalogue = perGym((gym) => {
  const unlinked = unlinkedNames.map((name, index): DotyposProduct => ({
    id: 72_043_000 + index,
    name,
    priceWithoutVat: String(1.5 + index * 0.75),
    externalId: null,
  }))
  const linked = gym.products.flatMap(({ id, name, price, tax, dotypos_foreign_id }): DotyposProduct[] =>
    dotypos_foreign_id
      ? [
          {
            id: Number(dotypos_foreign_id),
            name,
            priceWithoutVat: String(withoutVat(price, tax)),
            externalId: String(id),
          },
        ]
      : [],
  )
  return { etag: 1, products: [...unlinked, ...linked] }
})

export function dotyposPage(gym: Gym, number: number) {
  const { etag, products } = catalogue(gym)
  const { data, total: totalItemsCount } = page(products, number, PAGE_SIZE)
  const lastPage = Math.ceil(totalItemsCount / PAGE_SIZE)
  const nextPage = number < lastPage ? number + 1 : null
  return { products: { firstPage: 1, nextPage, lastPage, totalItemsCount, data }, etag: String(etag) }
}

/** Makes new products of the gym from the chosen ones, or links them to products that the gym already has. */
export function takeOver(gym: Gym, choices: Choice[], etag: string) {
  const known = catalogue(gym)
  if (etag !== String(known.etag)) refuse({ etag: ['The products have changed meanwhile. Load them again.'] })
  for (const { id, selectedSync, internalType: type } of choices.filter(({ synchronize }) => synchronize)) {
    const source = find(known.products, id)
    const { name } = source
    const price = cents(Number(source.priceWithoutVat) * (1 + VAT / 100))
    const data = { name, name_formatted: name, price, tax: VAT, sync_dotypos: 1, dotypos_foreign_id: String(id) }
    const product = selectedSync ? find(gym.products, selectedSync) : newProduct({ ...data, type })
    if (selectedSync) Object.assign(product, data)
    else gym.products.push(product)
    source.externalId = String(product.id)
  }
  known.etag++
}
