let isOver = false
for (const type of ['mousedown', 'keydown'])
  document.addEventListener(
    type,
    ({ target }) => (isOver = type === 'mousedown' && Boolean((target as Element).closest?.('.v-overlay'))),
    { capture: true },
  )

/** The kit takes a press in a dialog that was opened from a menu, and lies over it, for one beside it: it closes the menu. */
export const isPressOver = () => isOver
