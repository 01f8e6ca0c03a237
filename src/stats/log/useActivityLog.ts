import dayjs from 'dayjs'
import { watch } from 'vue'
import { tellFailure } from '@/core/failures'
import { steadyQuestion, useLoad } from '@/core/load'
import { useToday } from '@/core/today'
import { useBus } from '@/platform/bus'
import { useListAddress } from '@/shell/records/useListAddress'
import { useStats } from '@/store/stats'
import { daysOf } from '../dateRanges'

const PER_PAGE = 20

/** What happened in a period, page by page. The service gives a cursor for the next page, and one for the former. */
export function useActivityLog() {
  const today = useToday()
  const { list, question } = useListAddress({
    period: ['from', 'to'],
    filters() {
      const [from, to] = daysOf('last-7-days', dayjs(today.value))
      return { from, to, staff: null as number | null, cursor: null as string | number | null }
    },
  })
  /**
   * The cursor of the page that is being loaded. `list.cursor`, which is kept in the address, is that of the shown
   * page.
   */
  let wantedCursor = list.cursor

  /** The cursor isn't part of the question, since `turnTo` sets it and then loads the page itself. */
  const asked = steadyQuestion((): [string, string, number | null] => {
    const { from, to, staff } = question()
    return [from, to, staff]
  })
  watch(
    () => [list.from, list.to, list.staff],
    () => (wantedCursor = list.cursor = null),
    { flush: 'sync' },
  )

  const log = useLoad(
    async (choices) => {
      const cursor = wantedCursor
      const { data } = await useStats().getActivities([cursor === null ? null : String(cursor), ...choices])
      return { ...data.activities, cursor, pages: Math.ceil(data.total / PER_PAGE) }
    },
    { question: asked, onFailure: tellFailure },
  )
  watch(
    () => log.data,
    (page) => page && (list.cursor = page.cursor),
  )

  function turnTo(cursor: typeof wantedCursor) {
    if (log.loading) return
    wantedCursor = cursor
    log.load()
  }
  const restart = () => turnTo(null)
  /** The cursor in the address can change from outside: the link in the navigation leads back to the first page. */
  watch(
    () => list.cursor,
    (cursor) => log.data && cursor !== log.data.cursor && turnTo(cursor),
    { flush: 'post' },
  )
  useBus('initItems', restart)

  return { list, log, turnTo, restart }
}
