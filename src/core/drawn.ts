import { readonly, ref } from 'vue'

const drawn = ref(true)

/** Whether the first screen is there. Until then nothing is fetched that it can do without. */
export const isDrawn = readonly(drawn)

/** Call it right before the first screen is built. A second frame lets a person's first click go before the rest. */
export function awaitFirstScreen() {
  drawn.value = false
  requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(() => (drawn.value = true))))
}
