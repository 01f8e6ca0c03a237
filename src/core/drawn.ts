import { computed, ref } from 'vue'

/** How much of the first screen is there: its page, the navigation beside it, and then what it can do without. */
const stage = ref(2)

/** Whether the page is there. The navigation follows in the next frame, or a slow computer would show both later. */
export const isPageDrawn = computed(() => stage.value > 0)

/** Whether the first screen is there. Until then nothing is fetched that it can do without. */
export const isDrawn = computed(() => stage.value > 1)

/** A tab in the background draws none, and must not show hours later what it asked for now. */
const frame = () =>
  new Promise((draw) => {
    if (document.hidden) return setTimeout(draw)
    requestAnimationFrame(draw)
    document.addEventListener('visibilitychange', draw, { once: true })
  })

/** Call it right before the first screen is built. A further frame lets a person's first click go before the rest. */
export function awaitFirstScreen() {
  stage.value = 0
  frame()
    .then(frame)
    .then(() => (stage.value = 1))
    .then(frame)
    .then(() => setTimeout(() => (stage.value = 2)))
}
