import { tryFocus } from './focus'

/** Within this many milliseconds nobody can notice that the focus has moved. */
const REACTION = 350

const FIELD = 'input, textarea, select'
const BUTTON = 'a[href], button, summary'

const CONTENT = 'main, .v-overlay__content'

type Spot = [parent: Node, before: Node | null]
/** Where each removed element stood. */
const spots = new WeakMap<Node, Spot>()

let usesKeyboard = false
for (const type of ['keydown', 'pointerdown'])
  document.addEventListener(type, () => void (usesKeyboard = type === 'keydown'), { capture: true, passive: true })

/** Gives the focus to an element that normally can't have it, until it moves on. The next Tab continues from there. */
function focusPlace(place: HTMLElement) {
  if (!place.hasAttribute('tabindex')) {
    place.tabIndex = -1
    place.addEventListener('blur', () => place.removeAttribute('tabindex'), { once: true })
  }
  return tryFocus(place, { preventScroll: true })
}

const OPEN_DIALOG = '.v-dialog.v-overlay--active[aria-modal=true] > .v-overlay__content'

/** Moves the focus to the open dialog, or else to the heading of the page. */
export const focusContent = () =>
  [OPEN_DIALOG, 'main h1', 'main'].some((place) =>
    [...document.querySelectorAll<HTMLElement>(place)].toReversed().some(focusPlace),
  )

/**
 * Gives an element the focus of a removed one. Whoever has just removed a record by Enter now stands on the next
 * record's button, and must see that before they can press it, so Enter and Space are ignored for a moment.
 */
function takeOver(heir: HTMLElement) {
  if (!tryFocus(heir)) return false
  const now = performance.now()
  heir.addEventListener('keydown', (event) => {
    const isMeant = !event.repeat && event.timeStamp > now + REACTION
    if (!isMeant && ['Enter', ' '].includes(event.key)) event.preventDefault()
  })
  return true
}

/**
 * The elements that can get the focus after a removal, the best first: the rows below the removed one, those above it,
 * then what follows the list.
 */
function* neighbours(removed: Node, [parent, before]: Spot) {
  while (before && !before.isConnected) before = spots.get(before)?.[1] ?? null
  for (let node = before ? before.nextSibling : parent.firstChild; node; node = node.nextSibling) yield node
  for (let node = before; node; node = node.previousSibling) if (node.nodeName === removed.nodeName) yield node
  for (let around = parent as Element | null; around && !around.matches(CONTENT); around = around.parentElement)
    for (let node = around.nextSibling; node; node = node.nextSibling) yield node
}

/**
 * Moves the focus when its element is gone: to the same button in the next row, or in the one before, or else to what
 * follows the list. For people with a mouse the row itself gets it, as Space would press a button that they never
 * chose. When a whole page is gone, the next one's heading gets it.
 */
export function focusHeirOf(lost: HTMLElement) {
  const kind = lost.matches(FIELD) ? FIELD : BUTTON
  const within = (node: Node) => (node instanceof Element ? [...node.querySelectorAll<HTMLElement>(kind)] : [])

  let removed = lost.getRootNode()
  let spot = spots.get(removed)
  const index = within(removed).indexOf(lost)
  while (spot && !spot[0].isConnected) spot = spots.get((removed = spot[0].getRootNode()))
  const isBar = spot && (spot[0] as Element).matches?.('.frame-bars')
  if (!spot || isBar || (removed as Element).querySelector?.('h1')) return focusContent()

  for (const node of neighbours(removed, spot)) {
    const all = node instanceof HTMLElement && node.matches(kind) ? [node] : within(node)
    if (!usesKeyboard && all.length && focusPlace(node as HTMLElement)) return true
    if ([all[index], ...all].some((heir) => heir && takeOver(heir))) return true
  }
  return focusPlace(spot[0] as HTMLElement)
}

/**
 * When the focused element is removed, the browser gives the focus to nothing: a screen reader then starts again at the
 * top. This gives it to a neighbour instead.
 */
export function keepLostFocus() {
  let focused: HTMLElement | undefined
  /** The element that had the focus before a menu got it. */
  let opener: HTMLElement | undefined

  const removals = new MutationObserver((changes) => {
    for (const { target, removedNodes, previousSibling } of changes)
      for (const node of removedNodes) spots.set(node, [target, previousSibling])
    if (!focused || focused.isConnected || document.activeElement !== document.body) return
    const lost = focused
    focused = undefined
    // A closing menu gives the focus back to its button, which may have been removed with the menu.
    const gone = lost.closest('.v-menu') ? opener : lost
    if (gone && !gone.isConnected && !gone.closest('.v-overlay')) focusHeirOf(gone)
  })

  document.addEventListener('focusin', ({ target, relatedTarget: former }) => {
    focused = target as HTMLElement
    const menu = focused.closest('.v-menu')
    if (menu && !menu.contains(former as Node | null)) opener = former as HTMLElement
    removals.observe(document.body, { childList: true, subtree: true })
  })
  document.addEventListener('focusout', ({ target }) =>
    // An element that is still there has lost the focus on purpose, for instance by a click beside it. Whether it is
    // still there can be seen only after this event.
    queueMicrotask(() => {
      if (target === focused && focused.isConnected) focused = undefined
    }),
  )
}
