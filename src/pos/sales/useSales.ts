import { useBus } from '@/core/bus'
import { useLoad } from '@/core/load'
import { isSame } from '@/core/utilities'
import type { AskedSales, ListProps } from './useSalesFilter'

/** Whether two questions are about the same sales, of which they may want different pages. */
export const isSameSelection = (one: AskedSales, other: AskedSales) =>
  isSame({ ...one, page: 0, count: 0 }, { ...other, page: 0, count: 0 })

/** One page of a list of sales. What is sold or paid meanwhile loads it anew, and whoever reads a later page stays there. */
export function useSales<Data extends object>(props: ListProps, ask: (filter: AskedSales) => Promise<{ data: Data }>) {
  const sales = useLoad(async (filter: AskedSales) => ({ ...(await ask(filter)).data, filter }), {
    question: () => props.filter,
    keepsFormer: true,
  })
  useBus('initItems', sales.load)
  useBus('reloadOrdersSales', sales.load)
  return sales
}
