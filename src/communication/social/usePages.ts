import { computed, ref, shallowRef, watch } from 'vue'
import { useLoad } from '@/core/load'

interface Page<Row> {
  data: Row[]
  last_page: number
}

interface Options<Row, Question> {
  /**
   * As with `useLoad`: when it changes, the list is emptied and loaded anew; while it is undefined, there is no list.
   */
  question: () => Question | undefined
  idOf: (row: Row) => number
  onFailure?: (error: unknown) => void
}

/**
 * A list that grows page by page as somebody scrolls: `PagesEnd` below it asks for the next one. Only one page is
 * loaded at a time. When the question changes, late answers to the former one are dropped.
 */
export function usePages<Row, Question>(
  ask: (question: Question, page: number) => Promise<Page<Row>>,
  { question, idOf, onFailure }: Options<Row, Question>,
) {
  const rows = shallowRef<Row[]>()
  /** The number of the newest page that was asked for. */
  const pageNumber = ref(1)
  const lastPageNumber = ref(1)

  function restart() {
    rows.value = undefined
    pageNumber.value = 1
  }
  watch(question, restart, { flush: 'sync' })

  /** Counts requests and changes, to tell which came first. */
  let clock = 0
  /**
   * The rows that were changed on the screen, and when. An answer that was asked for before doesn't have the change.
   */
  const changes = new Map<number, { row: Row; since: number }>()
  async function load(asked: { question: Question; number: number }) {
    const start = ++clock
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
      return asked === undefined ? undefined : { question: asked, number: pageNumber.value }
    },
    onFailure,
  })
  watch(
    () => page.data,
    (answer) => {
      if (!answer) return
      const former = pageNumber.value > 1 ? rows.value! : []
      const known = new Set(former.map(idOf)) // a new row at the top pushes another one down to this page
      rows.value = [...former, ...answer.data.filter((row) => !known.has(idOf(row)))]
      lastPageNumber.value = answer.last_page
    },
    { flush: 'sync' },
  )
  const hasMore = computed(() => rows.value !== undefined && pageNumber.value < lastPageNumber.value)

  return {
    /** Undefined until the first page is there. */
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
    /** Loads the list anew from its first page. The old rows stay until that has come. */
    load() {
      if (pageNumber.value === 1) return void page.load()
      pageNumber.value = 1
    },
    loadMore() {
      if (hasMore.value && !page.loading) pageNumber.value++
    },
    /** Replaces a row that was changed on the screen. */
    change(row: Row) {
      const id = idOf(row)
      changes.set(id, { row, since: ++clock })
      rows.value = rows.value?.map((one) => (idOf(one) === id ? row : one))
    },
    /** Asks once more for the page that failed. */
    retry: page.load,
  }
}
