import { computed, ref, shallowRef, watch } from 'vue'
import { useLoad } from '@/core/load'

interface Page<Row> {
  data: Row[]
  last_page: number
}

interface Options<Row, Question> {
  /** As with `useLoad`: a change empties the list and asks anew; while it gives undefined, there is none. */
  question: () => Question | undefined
  idOf: (row: Row) => number
  onFailure?: (error: unknown) => void
}

/**
 * A list that grows page by page as somebody scrolls: `PagesEnd` below it asks for the next one. They come one at a time,
 * and what was asked before the list began anew no longer counts.
 */
export function usePages<Row, Question>(
  ask: (question: Question, page: number) => Promise<Page<Row>>,
  { question, idOf, onFailure }: Options<Row, Question>,
) {
  const rows = shallowRef<Row[]>()
  /** The page that was asked for last. */
  const number = ref(1)
  const last = ref(1)

  function restart() {
    rows.value = undefined
    number.value = 1
  }
  watch(question, restart, { flush: 'sync' })

  let moment = 0
  /** What has changed on the screen, and when: an answer that was asked for before doesn't know it. */
  const changes = new Map<number, { row: Row; since: number }>()
  async function load(asked: { question: Question; number: number }) {
    const start = ++moment
    const answer = await ask(asked.question, asked.number)
    const newest = (row: Row) => {
      const change = changes.get(idOf(row))
      return change && change.since > start ? change.row : row
    }
    return { ...answer, data: answer.data.map(newest) }
  }

  const page = useLoad(load, {
    question() {
      const asked = question()
      return asked === undefined ? undefined : { question: asked, number: number.value }
    },
    onFailure,
  })
  watch(
    () => page.data,
    (answer) => {
      if (!answer) return
      const former = number.value > 1 ? rows.value! : []
      const known = new Set(former.map(idOf)) // what is new above pushes others down to the next page
      rows.value = [...former, ...answer.data.filter((row) => !known.has(idOf(row)))]
      last.value = answer.last_page
    },
    { flush: 'sync' },
  )
  const hasMore = computed(() => rows.value !== undefined && number.value < last.value)

  return {
    /** None until the first page is there. */
    get rows() {
      return rows.value
    },
    get loading() {
      return page.loading
    },
    get failure() {
      return page.failure
    },
    get hasMore() {
      return hasMore.value
    },
    /** From the first page on. The rows stay until that has come. */
    load() {
      if (number.value === 1) return void page.load()
      number.value = 1
    },
    loadMore() {
      if (hasMore.value && !page.loading) number.value++
    },
    /** Takes the place of the row that it was. */
    change(row: Row) {
      const id = idOf(row)
      changes.set(id, { row, since: ++moment })
      rows.value = rows.value?.map((one) => (idOf(one) === id ? row : one))
    },
    /** Asks once more for the page that failed. */
    retry: page.load,
  }
}
