import { isRepeated } from '@/core/action'
import { focusContent, focusHeirOf } from './lostFocus'

let titles = 0

/** A screen reader reads out the title of a dialog that opens. */
function nameDialog(dialog: Element) {
  const title = dialog.querySelector('.v-card-title, h2')
  if (!title || dialog.hasAttribute('aria-label')) return
  title.id ||= `dialog-title-${++titles}`
  dialog.setAttribute('aria-labelledby', title.id)
}

const heightOf = (dialog: Element) => Number((dialog as HTMLElement).style.zIndex)

/**
 * When a dialog closes, the element that had the focus before gets it back. So does a field when its list or calendar
 * closes.
 */
export function returnFocus() {
  const openDialogs = new WeakSet<Element>()
  const openers = new WeakMap<Element, HTMLElement>()

  const menuOf = (element: EventTarget | null) =>
    (element as Element | null)?.closest?.('.v-menu > .v-overlay__content') ?? null

  document.addEventListener('focusin', ({ target, relatedTarget: former }) => {
    const dialog = (target as Element).closest('.v-dialog')
    // The kit gives each dialog the focus once it has faded in. If another dialog lies over it by then, that one gets
    // it back, but after this event: a search that hasn't noticed that it lost the focus would keep its list shut.
    const upper = (former as Element | null)?.closest('.v-dialog.v-overlay--active[aria-modal=true]')
    const isCovered = upper && dialog && heightOf(dialog) < heightOf(upper)
    if (isCovered && target === dialog.querySelector('.v-overlay__content'))
      return queueMicrotask(() => (former as HTMLElement).focus())
    if (!dialog || openDialogs.has(dialog)) return
    openDialogs.add(dialog)
    nameDialog(dialog)

    // If the dialog was opened from a menu that has closed since, the button of that menu gets the focus.
    const candidates = [former as HTMLElement | null, openers.get(menuOf(former)!)]
    const closing = new MutationObserver(() => {
      if (dialog.isConnected) return
      closing.disconnect()
      const hasNoFocus = () => document.activeElement === document.body
      for (const candidate of candidates) if (hasNoFocus()) candidate?.focus({ preventScroll: true })
      const opener = candidates.findLast(Boolean)
      if (!hasNoFocus() || opener?.isConnected) return
      if (opener)
        focusHeirOf(opener) // the dialog has removed the opener's row
      else focusContent() // the dialog had opened by itself
    })
    closing.observe(dialog.parentElement!, { childList: true })
  })

  document.addEventListener('focusout', ({ target, relatedTarget: next }) => {
    const [left, entered] = [menuOf(target), menuOf(next)]
    // Noted here and not at `focusin`: a menu gives the focus to its first entry before that event tells who had it.
    if (entered && entered !== left) openers.set(entered, target as HTMLElement)
    // The kit makes a closing menu inert, and the browser then takes the focus from it and gives it to nothing.
    if (left?.matches('[inert]') && !next) openers.get(left)?.focus({ preventScroll: true })
  })
}

/**
 * A second Enter, or a key that is held down, would press "Save" once more while the dialog fades out, and save a second
 * record. So a closing dialog ignores presses. The kit does this for menus only.
 */
export const ignoreClosingDialogs = () =>
  document.addEventListener(
    'click',
    (event) => {
      if (!(event.target as Element).closest('.v-dialog:not(.v-overlay--active)')) return
      event.preventDefault() // Enter in a field presses the button that submits
      event.stopPropagation()
    },
    { capture: true },
  )

const openOverlays = () => document.querySelectorAll('.v-overlay--active:is(.v-dialog, .v-menu)')

const BUTTON = 'a, button, [role=button]'

/**
 * Many people double-click everything. When the first click has opened a dialog or menu, the second one is ignored: it
 * would answer a question that nobody has read, or close the dialog again by a click beside it. The same when it hits
 * something else than the first one did, which has moved or closed: "Cancel" would open another person's bill.
 */
export function ignoreSecondClicks() {
  let openBefore = new Set<Element>()
  let pressed: Element | null | undefined
  const remember = ({ target }: Event) => {
    openBefore = new Set(openOverlays())
    pressed = (target as Partial<Element>).closest?.(`${BUTTON}, .v-overlay`)
  }
  const guard = (event: MouseEvent) => {
    if (!isRepeated(event)) return
    const target = event.target as Element
    const isElsewhere = pressed && !pressed.contains(target)
    const isIgnored = isElsewhere || [...openOverlays()].some((overlay) => !openBefore.has(overlay))
    if (isIgnored) event.stopPropagation()
    // The first click may have led the focus to a field, which would lose it. Within that field, a second one selects.
    const field = target.closest('input, textarea, [contenteditable=true]')
    const takesFocus = field !== document.activeElement && (isIgnored || target.closest(BUTTON))
    if (event.type === 'click' ? isIgnored : takesFocus) event.preventDefault()
  }
  window.addEventListener('keydown', (event) => event.repeat || remember(event), { capture: true })
  window.addEventListener('mousedown', (event) => (isRepeated(event) ? guard(event) : remember(event)), {
    capture: true,
  })
  window.addEventListener('click', guard, { capture: true })
}

/** A search field with a list selects its text when it gets the focus, so that typing replaces it. */
export const selectTextOnFocus = () =>
  document.addEventListener(
    'focusin',
    ({ target }) => (target as Element).matches('.v-autocomplete input') && (target as HTMLInputElement).select(),
  )
