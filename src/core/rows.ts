import { useEventListener } from '@vueuse/core'
import { computed, onMounted, ref, watch, type Ref } from 'vue'
import { useInView } from './inView'

/** More than a window shows. */
const FIRST = 20

/**
 * The rows of a long list in steps, each after the last one is painted: those in sight are there at once, and clicks
 * get through while the others follow. Later pages come whole, so that nothing moves under the pointer, and so does a
 * row that somebody adds, who types in it at once.
 */
export function useRowsInSteps<Row>(rows: () => Row[]) {
  const count = ref(FIRST)
  const shown = computed<Row[]>((former) => rows().slice(0, Math.max(count.value, (former?.length ?? 0) + 1)))
  const showMore = () => (count.value *= 2) // each step goes over all former rows again, so there must be few

  watch(
    shown,
    ({ length }) => {
      if (length < rows().length) requestAnimationFrame(() => setTimeout(showMore))
    },
    { immediate: true, flush: 'post' },
  )
  return shown
}

/** How many rows wait above and below those in sight, so that none is missing while a finger scrolls. */
const AROUND = 15

/**
 * Of thousands of rows that people type in, only those around the ones in sight: each has a place of its own in the
 * `area`, and all are equally high. One that is kept stays wherever somebody scrolls, as the one with the focus must.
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
 * The rows of a list of thousands as far as somebody scrolls: `stretch` of them, and again as many at the `end`, an
 * element behind them while there `isMore`.
 */
export function useRowsByScrolling<Row>(rows: () => Row[], end: Readonly<Ref<HTMLElement | null>>, stretch = 25) {
  const count = ref(stretch)
  const isMore = computed(() => count.value < rows().length)
  useInView(end, (isInView) => isInView && (count.value += stretch))
  return { shown: computed(() => rows().slice(0, count.value)), count, isMore }
}
