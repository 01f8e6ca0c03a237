/** What closes a menu by keyboard. Others, as the Shift of a scanned card, may come before the kit has acted on the press. */
const CLOSING = ['Escape', 'Tab', 'Enter', ' ']

let isOver = false
document.addEventListener(
  'mousedown',
  ({ target }) => (isOver = Boolean((target as Element).closest?.('.v-overlay'))),
  true,
)
document.addEventListener('keydown', ({ key }) => CLOSING.includes(key) && (isOver = false), true)

/** The kit takes a press in a dialog that was opened from a menu, and lies over it, for one beside it: it closes the menu. */
export const isPressOver = () => isOver
