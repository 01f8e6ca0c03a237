import { useLoad } from '@/core/load'
import { isSame } from '@/core/utilities'
import { useBus } from '@/platform/bus'
import type { AskedSales, ListProps } from './useSalesFilter'

/** Whether two filters select the same sales. They may show different pages of them. */
export const isSameSelection = (one: AskedSales, other: AskedSales) =>
  isSame({ ...one, page: 0, count: 0 }, { ...other, page: 0, count: 0 })

/** One page of a list of sales. It is loaded again when something is sold or paid, and stays on the same page. */
export function useSales<Data extends object>(props: ListProps, ask: (filter: AskedSales) => Promise<{ data: Data }>) {
  const sales = useLoad(async (filter: AskedSales) => ({ ...(await ask(filter)).data, filter }), {
    question: () => props.filter,
    keepsFormer: true,
  })
  useBus('initItems', sales.load)
  useBus('reloadOrdersSales', sales.load)
  return sales
}
