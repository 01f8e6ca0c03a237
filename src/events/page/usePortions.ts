import { useRafFn } from '@vueuse/core'
import { computed, shallowRef, watch } from 'vue'

/** As many as a slow computer draws without a noticeable stop. */
const PORTION = 100

/** Of a long list first a portion, and more with every frame: the first are in sight at once, and no press waits. */
export function usePortions<Item>(items: () => Item[]) {
  const count = shallowRef(Infinity)
  const frames = useRafFn(
    () => {
      count.value += PORTION
      if (count.value < items().length) return
      count.value = Infinity
      frames.pause()
    },
    { immediate: false },
  )
  watch(
    items,
    (list, former = []) => {
      if (list.length <= former.length + PORTION) return
      count.value = PORTION
      frames.resume()
    },
    { immediate: true, flush: 'sync' },
  )
  return computed(() => items().slice(0, count.value))
}
