interface Place {
  left: number
  top: number
}

/** How long the content may take to come. */
const PATIENCE = 10_000
/** How many pixels the page may be shorter than before. */
const TOLERANCE = 100

/**
 * "Back" leads to the former place on a page. Rows are loaded later, so it waits until the page is about long enough
 * again, and then scrolls there, unless the person has scrolled or pressed something meanwhile.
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
