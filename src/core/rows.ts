import { computed, ref, watch } from 'vue'

/** More than a window shows. */
const FIRST = 20

/**
 * The rows of a long list in steps, each after the last one is painted: those in sight are there at once, and clicks
 * get through while the others follow. Later pages come whole, so that nothing moves under the pointer.
 */
export function useRowsInSteps<Row>(rows: () => Row[]) {
  const count = ref(FIRST)
  const shown = computed(() => rows().slice(0, count.value))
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
