import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { useToday } from '@/core/today'
import { useBus } from '@/platform/bus'
import { useListAddress } from '@/shell/records/useListAddress'

/**
 * Loads what happened on a day. The day stands in the address, so that the histories in the other tabs open at the same
 * day. `kind` is a further filter.
 */
export function useDayHistory<Row, Kind = undefined>(
  name: string,
  ask: (day: string, kind: Kind) => Promise<Row[]>,
  kind: () => Kind = () => undefined as Kind,
) {
  const today = useToday()
  const { list, table } = useListAddress({ name, filters: () => ({ date: today.value }) })
  const rows = useLoad((question) => ask(question.day, question.kind), {
    question: () => ({ day: list.date, kind: kind() }),
    onFailure: (error) => tellFailure(error),
  })
  useBus('initItems', rows.load)
  return { list, table, rows }
}
