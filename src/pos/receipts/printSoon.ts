/** How long the browser may need to draw the page, in milliseconds. */
const DRAWING = 200

/** Prints the page once it is drawn. */
export function printSoon(whenPrinted?: () => void) {
  setTimeout(() => {
    if (whenPrinted) window.addEventListener('afterprint', whenPrinted, { once: true })
    window.print()
  }, DRAWING)
}
