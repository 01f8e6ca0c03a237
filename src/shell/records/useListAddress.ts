import { computed, onScopeDispose, shallowReactive, shallowRef, toValue, watch } from 'vue'
import { useRoute, useRouter, type LocationQueryRaw } from 'vue-router'
import { navigation } from '@/core/navigation'
import { useIsShown } from '@/core/openTab'
import { isSame } from '@/core/utilities'
import type { Sort } from './columns'
import { addressOfList, type Filter } from './listAddress'
import { useRowCount } from './useRecords'

/** The pauses after typing and after choosing, before the list is loaded again. */
const TYPING = 300
const CHOOSING = 500

/** The query that is being written. A second list may write at the same time, and must not undo this. */
let written: LocationQueryRaw | undefined

const isSeveral = (value: unknown) => Array.isArray(value) && value.length > 0

interface Options<Filters> {
  /** A name for the list, under which the device remembers how many rows a page has. */
  name?: string
  /** How many rows a page has until somebody chooses another number. */
  count?: number
  /** How the list is sorted unless somebody sorts it. */
  sort?: Sort[]
  /**
   * The other filters, by their names in the address, with their usual values. Give a function if those change by
   * themselves, like today: the list then follows, unless something else was chosen.
   */
  filters?: Filters | (() => Filters)
  /**
   * The names of the two filters that are the first and the last day of a period. The date picker moves them on at
   * midnight, not the list, since only the picker knows whether somebody chose "today" or that date.
   */
  period?: string[]
  /** Whether the account may look at these days. Otherwise an address with them shows the usual ones. */
  mayChoose?: (from: Filter, to: Filter) => boolean
  /** People often change several filters in a row: wait until they pause. */
  waitsForPause?: boolean
}

/**
 * The state of a page's list: search, filters, sorting and page. It is kept in the address, so that a reload, a link
 * and "back" show the same rows. Lists in several tabs share the address; it belongs to the one in the open tab.
 */
export function useListAddress<Filters extends Record<string, Filter> = Record<never, Filter>>({
  name,
  count,
  sort = [],
  filters = {} as Filters,
  period = [],
  mayChoose,
  waitsForPause = false,
}: Options<Filters> = {}) {
  const route = useRoute()
  const router = useRouter()
  const { path } = route
  const isShown = useIsShown()
  /** Whether the address is that of this list, not of another page or tab. */
  const isOpen = () => router.currentRoute.value.path === path && isShown()
  const preferredCount = useRowCount(name, count)
  const widest = computed(() => ({ search: '', ...toValue(filters) }))
  const { read, write } = addressOfList(
    () => widest.value,
    sort,
    () => preferredCount.value,
    period,
    mayChoose,
  )

  /** What is typed and chosen in the fields right now. */
  const list = shallowReactive(read(route.query))
  type List = typeof list
  const narrowing = Object.keys(widest.value) as (keyof typeof widest.value)[]
  watch(widest, (usual, former) => {
    const moves = narrowing.filter((key) => !period.includes(String(key)) && isSame(list[key], former[key]))
    Object.assign(list, Object.fromEntries(moves.map((key) => [key, usual[key]])))
  })
  /** What the service is asked for: the same, once typing and choosing have paused. */
  const asked = shallowRef({ ...list })
  let pause: ReturnType<typeof setTimeout>
  onScopeDispose(() => clearTimeout(pause))

  function ask() {
    clearTimeout(pause)
    asked.value = { ...list }
    writeAddress()
  }

  function writeAddress() {
    if (!isOpen() || navigation.loading) return
    const query = { ...(written ?? route.query), ...write(asked.value) }
    written = query
    router.replace({ query }).finally(() => written === query && (written = undefined))
  }
  watch(widest, writeAddress, { flush: 'post' }) // a chosen value may have become the usual one, or the other way round

  function waitAfter(now: List, former: List) {
    if (now.search !== former.search) return now.search ? TYPING : 0
    const isChoosing = narrowing.some((key) => (waitsForPause || isSeveral(now[key])) && !isSame(now[key], former[key]))
    return isChoosing ? CHOOSING : 0
  }

  watch(
    () => narrowing.map((key) => list[key]),
    () => (list.page = 1),
    { flush: 'sync' },
  )
  watch(
    () => ({ ...list }),
    (now, former) => {
      clearTimeout(pause)
      if (isSame(now, asked.value)) return
      if (now.count !== former.count) preferredCount.value = now.count
      const wait = waitAfter(now, former)
      if (wait) pause = setTimeout(ask, wait)
      else ask()
    },
  )
  /** What the address said when this list was last shown. If it still says the same, the list itself has changed. */
  let seen = write(list)
  watch(
    () => [route.query, isShown()],
    ([query], [former]) => {
      if (!isOpen()) return
      const next = read(route.query)
      const said = write(next)
      const isNews = !isSame(said, seen)
      seen = said
      if (isSame(said, write(asked.value))) return
      // The query stays the same as long as the name of the newly opened tab is still being written into it.
      if (!isNews) return void (query !== former && writeAddress())
      Object.assign(list, next)
      list.page = next.page // the new filters have just set it to the first page
      asked.value = { ...list }
    },
  )

  /** Call it before an export, so that it holds what was chosen just now. */
  const settle = () => void (isSame(list, asked.value) || ask())
  const widen = () => void Object.assign(list, widest.value)
  const isNarrowed = computed(() => narrowing.some((key) => !isSame(list[key], widest.value[key])))

  return {
    list,
    /** For `useLoad`, when the service searches and pages the rows. */
    question: () => asked.value,
    /** Asks at once, as Enter does. */
    ask,
    settle,
    isNarrowed,
    widen,
    /** For a `RecordsTable`: `v-bind="table"`. */
    table: computed(() => ({
      search: list.search,
      sort: list.sort,
      page: list.page,
      count: list.count,
      narrowed: isNarrowed.value,
      'onUpdate:search': (search: string) => void (list.search = search),
      'onUpdate:sort': (by: Sort[]) => void (list.sort = by),
      'onUpdate:page': (page: number) => void (list.page = page),
      'onUpdate:count': (count: number | undefined) => void (list.count = count ?? list.count),
      onWiden: widen,
    })),
  }
}
