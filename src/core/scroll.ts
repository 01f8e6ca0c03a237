interface Place {
  left: number
  top: number
}

/** How long the content may take to come. */
const PATIENCE = 10_000
/** By so much a page may have become shorter. */
const TOLERANCE = 100

/**
 * The way back leads to the place where one was, as soon as the page is about long enough again: its rows come later, and
 * the last of them may still be missing. Whoever moves before that has chosen another place.
 */
export function whenLongEnough(place: Place): Promise<Place | false> {
  return new Promise((resolve) => {
    const waiting = new AbortController()
    const sizes = new ResizeObserver(() => {
      const missing = place.top + innerHeight - document.documentElement.scrollHeight
      if (missing > TOLERANCE) return
      resolve(place)
      scrollTo(place)
      if (missing <= 0) end()
    })
    const patience = setTimeout(end, PATIENCE)
    function end() {
      waiting.abort()
      sizes.disconnect()
      clearTimeout(patience)
      resolve(false)
    }
    for (const event of ['wheel', 'touchstart', 'keydown', 'pointerdown', 'popstate'])
      addEventListener(event, end, { signal: waiting.signal, passive: true })
    sizes.observe(document.body)
  })
}
