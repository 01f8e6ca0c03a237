/**
 * The keys that close a menu. Others don't count: a scanned card types some before the kit has reacted to the last
 * press.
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
 * Whether the last press was in a menu or dialog. A menu closes when somebody presses outside of it, and the kit counts
 * a dialog that was opened from the menu as outside, too: the menu would close under it.
 */
export const isPressOver = () => isOver
