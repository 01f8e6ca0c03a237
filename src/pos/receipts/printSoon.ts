/** What the browser needs to draw the page. */
const DRAWING = 200

/** Prints the page once it is drawn. */
export function printSoon(whenPrinted?: () => void) {
  setTimeout(() => {
    if (whenPrinted) window.addEventListener('afterprint', whenPrinted, { once: true })
    window.print()
  }, DRAWING)
}
