import { useProducts } from '@/store/products'
import { isSameSelection, useSales } from './useSales'
import type { AskedSales, ListProps } from './useSalesFilter'

/**
 * The products that were sold, with the sums of all pages. The service only sends the sums with the first page, so that
 * page is loaded, too, when they may have changed.
 */
export function useProductSales(props: ListProps) {
  const store = useProducts()
  const ask = async (filter: AskedSales) => {
    const { from, to, staff, methods, categories, products, visibility, count, page } = filter
    const values = [from, to, staff, methods, categories, products, visibility, count, page] as const
    return { filter, data: (await store.getProductsSales([...values])).data }
  }

  let firstPage: Awaited<ReturnType<typeof ask>> | undefined
  let former: AskedSales | undefined
  return useSales(props, async (filter) => {
    const isReload = filter === former
    former = filter
    const asked = await ask(filter)
    let summed = firstPage
    if (filter.page === 1) summed = asked
    else if (isReload || !summed || !isSameSelection(summed.filter, filter)) summed = await ask({ ...filter, page: 1 })
    firstPage = summed
    const { total = 0, total_net = 0, total_previous_period = 0, total_net_previous_period = 0 } = summed.data
    const sums = { total, total_net, total_previous_period, total_net_previous_period }
    return { data: { ...asked.data, sums } }
  })
}

export type ProductSums = NonNullable<ReturnType<typeof useProductSales>['data']>['sums']
