import { computed, ref } from 'vue'

/** How much of the first screen is there: its page, the navigation beside it, its data, and then the rest. */
const stage = ref(3)

/** Whether the page is there. The navigation follows in the next frame, or a slow computer would show both later. */
export const isPageDrawn = computed(() => stage.value > 0)

/** Whether the frame is there, too: now come the data that people look at first. */
export const isFrameDrawn = computed(() => stage.value > 1)

/** Whether the first screen is there. Until then nothing is fetched or built that it can do without. */
export const isDrawn = computed(() => stage.value > 2)

/** A tab in the background draws none, and must not show hours later what it asked for now. */
const frame = () =>
  new Promise((draw) => {
    if (document.hidden) return setTimeout(draw)
    requestAnimationFrame(draw)
    document.addEventListener('visibilitychange', draw, { once: true })
  })

/** Call it right before the first screen is built. A further frame lets a person's first click go before the rest. */
export async function awaitFirstScreen() {
  stage.value = 0
  await frame()
  await frame()
  stage.value = 1
  await frame()
  setTimeout(async () => {
    stage.value = 2
    await frame()
    await frame()
    stage.value = 3
  })
}
