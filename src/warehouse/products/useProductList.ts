import { steadyQuestion, useLoad } from '@/core/load'
import { useBus } from '@/platform/bus'
import { useListAddress } from '@/shell/records/useListAddress'
import { useProducts, type ProductsFilter } from '@/store/products'

/** All products of a kind and of some categories; the table searches, sorts and pages them itself. */
export function useProductList() {
  const { list, table, question } = useListAddress({
    name: 'products',
    filters: { type: 'all' as ProductsFilter, categories: [] as string[] },
  })
  const asked = steadyQuestion((): [ProductsFilter, string[]] => [question().type, question().categories])
  const products = useLoad(async (filter) => (await useProducts().getProducts(filter)).data, {
    question: asked,
    keepsFormer: true,
  })
  useBus('initItems', products.load)
  return { list, table, products }
}
