/**
 * The keys that close a menu. Other keys don't end the press: a scanned card types some before the kit has acted on it.
 */
const CLOSING = ['Escape', 'Tab', 'Enter', ' ']

let isOver = false
document.addEventListener(
  'mousedown',
  ({ target }) => (isOver = Boolean((target as Element).closest?.('.v-overlay'))),
  true,
)
document.addEventListener('keydown', ({ key }) => CLOSING.includes(key) && (isOver = false), true)

/**
 * A menu closes when somebody presses outside of it. The kit counts a dialog that was opened from the menu as outside,
 * too, so the menu would close under it.
 */
export const isPressOver = () => isOver
