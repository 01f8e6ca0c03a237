import { useBus } from '@/core/bus'
import { useLoad } from '@/core/load'
import type { AskedSales, ListProps } from './useSalesFilter'

/** One page of a list of sales. What has been sold or changed meanwhile leads back to the first one. */
export function useSales<Data>(props: ListProps, ask: (filter: AskedSales) => Promise<{ data: Data }>) {
  const sales = useLoad(async (filter: AskedSales) => (await ask(filter)).data, {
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
