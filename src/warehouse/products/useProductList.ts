import { computed } from 'vue'
import { useBus } from '@/core/bus'
import { useLoad } from '@/core/load'
import { isSame } from '@/core/utilities'
import { useListAddress } from '@/shell/records/useListAddress'
import { useProducts, type ProductsFilter } from '@/store/products'

/** All products of a kind and of some categories; the table searches, sorts and pages them itself. */
export function useProductList() {
  const { list, table, question } = useListAddress({
    name: 'products',
    filters: { type: 'all' as ProductsFilter, categories: [] as string[] },
  })
  /**
   * Stays the same array while only the search, the order or the page changes. A new one would load the products again.
   */
  const asked = computed((former?: [ProductsFilter, string[]]) => {
    const { type, categories } = question()
    return former && isSame(former, [type, categories]) ? former : ([type, categories] as typeof former & {})
  })
  const products = useLoad(async (filter) => (await useProducts().getProducts(filter)).data, {
    question: () => asked.value,
    keepsFormer: true,
  })
  useBus('initItems', products.load)
  return { list, table, products }
}
