import { useProducts, type Product } from '@/store/products'

/** Finds a product by its barcode: among those for sale, if they have loaded, or else among all that have a stock. */
export function useCodes() {
  const store = useProducts()
  let others: Promise<Product[]> | undefined
  const findIn = (products: Product[], code: string) => products.find(({ identification }) => identification === code)

  async function load() {
    try {
      return (await store.getProducts(['goods_and_ingredients'])).data.products
    } catch {
      others = undefined
      return []
    }
  }
  return async (code: string) => findIn(store.globalProducts, code) ?? findIn(await (others ??= load()), code)
}
