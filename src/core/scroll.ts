interface Place {
  left: number
  top: number
}

/** How long the content may take to come. */
const PATIENCE = 10_000
/** By so much a page may have become shorter. */
const TOLERANCE = 100

/**
 * The way back leads to the place where one was, as soon as the page is long enough again: its rows come later. Whoever
 * moves before that has chosen another place.
 */
export function whenLongEnough(place: Place): Promise<Place | false> {
  return new Promise((resolve) => {
    const isLongEnough = () => document.documentElement.scrollHeight + TOLERANCE >= place.top + innerHeight
    const waiting = new AbortController()
    const sizes = new ResizeObserver(() => isLongEnough() && end(place))
    const patience = setTimeout(() => end(false), PATIENCE)
    function end(result: Place | false) {
      waiting.abort()
      sizes.disconnect()
      clearTimeout(patience)
      resolve(result)
    }
    for (const event of ['wheel', 'touchstart', 'keydown', 'pointerdown'])
      addEventListener(event, () => end(false), { signal: waiting.signal, passive: true })
    sizes.observe(document.body)
  })
}
