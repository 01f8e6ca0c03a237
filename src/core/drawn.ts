import { computed, ref } from 'vue'

/** What is drawn of the first screen: 0 nothing, 1 its page, 2 the navigation, too, 3 all of it. */
const stage = ref(3)

/** Whether the page is there. The navigation comes one frame later: built together, both would appear later. */
export const isPageDrawn = computed(() => stage.value > 0)

/** Whether the navigation is there, too. From then on, the page may show the data that people look at first. */
export const isFrameDrawn = computed(() => stage.value > 1)

/** Whether the first screen is there. Until then nothing is fetched or built that it can do without. */
export const isDrawn = computed(() => stage.value > 2)

/** Waits for the next frame. A tab in the background has none, and would otherwise wait for hours. */
const frame = () =>
  new Promise((draw) => {
    if (document.hidden) return setTimeout(draw)
    requestAnimationFrame(draw)
    document.addEventListener('visibilitychange', draw, { once: true })
  })

/** Call it right before the first screen is built. It waits a frame more than needed, to let a first click through. */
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
