import { watch } from 'vue'
import { useListAddress } from '@/shell/records/useListAddress'

/** The page and order of a list of instalments, as the service takes them. Another order begins with the first page. */
export function usePaymentsAddress() {
  const { list, question, table } = useListAddress({ name: 'clients-membership_payments', count: 30 })
  const toFirst = () => void (list.page = 1)
  watch(() => list.sort, toFirst, { flush: 'sync' })

  function asked(): [page: number, count: number, sortBy: string, descending: 'true' | ''] {
    const { page, count, sort } = question()
    return [page, count, sort[0]?.key ?? '', sort[0]?.order === 'asc' ? '' : 'true']
  }
  return { asked, toFirst, table }
}
