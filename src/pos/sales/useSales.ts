import { useBus } from '@/core/bus'
import { useLoad } from '@/core/load'
import { isSame } from '@/core/utilities'
import type { AskedSales, ListProps } from './useSalesFilter'

/** Whether two questions are about the same sales, of which they may want different pages. */
export const isSameSelection = (one: AskedSales, other: AskedSales) =>
  isSame({ ...one, page: 0, count: 0 }, { ...other, page: 0, count: 0 })

/** One page of a list of sales. What has been sold or changed meanwhile leads back to the first one. */
export function useSales<Data extends object>(props: ListProps, ask: (filter: AskedSales) => Promise<{ data: Data }>) {
  const sales = useLoad(async (filter: AskedSales) => ({ ...(await ask(filter)).data, filter }), {
    question: () => props.filter,
    keepsFormer: true,
  })
  function startAgain() {
    if (props.table.page === 1) return sales.load()
    props.table['onUpdate:page'](1)
  }
  useBus('initItems', startAgain)
  useBus('reloadOrdersSales', startAgain)
  return sales
}
