/** How long the browser may need to draw the page, in milliseconds. */
const DRAWING = 200

/** Prints the page once it is drawn. */
export function printSoon(whenPrinted?: () => void) {
  setTimeout(() => {
    let isSent = false
    const end = () => {
      isSent = true
      whenPrinted?.()
    }
    window.addEventListener('afterprint', end, { once: true })
    window.print()
    if (isSent) end() // Firefox sends it before its dialog appears, and closes no window while that is open
  }, DRAWING)
}
