import { shallowRef, watch } from 'vue'
import { whenIdle } from '@/core/utilities'

/** More than fill the screen, and few enough for a slow computer. */
const PORTION = 100

/** How many of the events are drawn: of a full month first what is in sight, the others while nobody does anything. */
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
