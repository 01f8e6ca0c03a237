import { useEventListener } from '@vueuse/core'
import { computed, onMounted, ref, toRaw, watch, type Ref } from 'vue'
import { useInView } from './inView'

/** More than a window shows. */
const FIRST = 20

/**
 * Draws a long list in steps, so that the first rows are there at once and clicks get through meanwhile. Only the first
 * page needs it: when the list changes later, as many rows as before are drawn together, and nothing moves under the
 * pointer. An added row is drawn at once, too, as somebody types in it.
 */
export function useRowsInSteps<Row>(rows: () => Row[]) {
  const count = ref(FIRST)
  const shown = computed<Row[]>((former) => rows().slice(0, Math.max(count.value, (former?.length ?? 0) + 1)))
  const showMore = () => (count.value *= 2) // each step goes over all former rows again, so there must be few steps

  watch(
    shown,
    ({ length }) => {
      if (length < rows().length) requestAnimationFrame(() => setTimeout(showMore))
    },
    { immediate: true, flush: 'post' },
  )
  return shown
}

/** How many rows are drawn above and below those in sight, so that scrolling shows no gaps. */
const AROUND = 15

/**
 * For thousands of rows that people type in: gives only those in sight and around. All must be equally high, and are
 * placed in the `area` by their index. `keep` names a row that stays when it is scrolled away: the one with the focus
 * has to.
 */
export function useRowsInSight<Row extends { id: number }>(
  area: Ref<HTMLElement | null>,
  rows: () => Row[],
  height: () => number,
) {
  const first = ref(0)
  const last = ref(2 * AROUND)
  const keptId = ref<number>()

  function look() {
    const top = area.value?.getBoundingClientRect().top ?? 0
    first.value = Math.floor(-top / height()) - AROUND
    last.value = Math.ceil((innerHeight - top) / height()) + AROUND
  }
  useEventListener(['scroll', 'resize'], look, { passive: true })
  onMounted(look)
  watch([() => rows().length, height], look, { flush: 'post' })

  const isNear = (index: number) => index >= first.value && index <= last.value
  return {
    shown: computed(() =>
      rows().flatMap((row, index) => (isNear(index) || row.id === keptId.value ? [{ row, index }] : [])),
    ),
    keep: (id: number) => void (keptId.value = id),
  }
}

/**
 * For thousands of rows that people read: gives the first `stretch` of them, and more each time that somebody scrolls
 * to the `end`, an element behind the rows that is there while `isMore`.
 */
export function useRowsByScrolling<Row>(rows: () => Row[], end: Readonly<Ref<HTMLElement | null>>, stretch = 25) {
  const count = ref(stretch)
  const isMore = computed(() => count.value < rows().length)
  useInView(end, (isInView) => isInView && (count.value += stretch))
  return { shown: computed(() => rows().slice(0, count.value)), count, isMore }
}

/**
 * Gives the `key` of each row of a list that people shorten, by its place: most rows there have no id, or share it. With
 * their places as keys, what is typed in a removed row would stay, and that of the next one would be lost. A changed or
 * reloaded row keeps its key.
 */
export function useRowKeys<Row extends object>(rows: () => Row[]) {
  let count = 0
  const idOf = (row: Row) => ('id' in row ? row.id : undefined)
  const known = computed<{ row: Row; key: number }[]>((former = []) => {
    const left = [...former]
    function take(isIt: (row: Row) => boolean) {
      const at = left.findIndex(({ row }) => isIt(row))
      return at < 0 ? undefined : left.splice(at, 1)[0]!.key
    }
    const now = rows().map(toRaw)
    const unchanged = now.map((row) => take((one) => one === row))
    return now.map((row, at) => ({
      row,
      key: unchanged[at] ?? take((one) => idOf(one) === idOf(row)) ?? ++count,
    }))
  })
  return (at: number) => known.value[at]!.key
}
