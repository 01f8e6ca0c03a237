import { shallowRef, watch } from 'vue'
import { whenIdle } from '@/core/utilities'

/** How many events are drawn at once: enough to fill the screen, but few enough for a slow computer. */
const PORTION = 100

/**
 * How many events are drawn. A full month is drawn in portions: first what is in sight, then the rest while the browser
 * is idle.
 */
export function usePortions(length: () => number) {
  const drawn = shallowRef(Infinity)

  function drawMore() {
    drawn.value += PORTION
    if (drawn.value < length()) whenIdle(drawMore)
    else drawn.value = Infinity
  }
  watch(
    length,
    (now, former = 0) => {
      if (now <= former + PORTION) return
      if (drawn.value === Infinity) whenIdle(drawMore)
      drawn.value = PORTION
    },
    { immediate: true, flush: 'sync' },
  )
  return drawn
}
