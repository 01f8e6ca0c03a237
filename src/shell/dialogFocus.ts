import { isRepeated } from '@/core/action'
import { focusContent, focusHeirOf } from './lostFocus'

let titles = 0

/** Whoever hears a dialog learns from its title what it is about. */
function nameDialog(dialog: Element) {
  const title = dialog.querySelector('.v-card-title, h2')
  if (!title || dialog.hasAttribute('aria-label')) return
  title.id ||= `dialog-title-${++titles}`
  dialog.setAttribute('aria-labelledby', title.id)
}

const heightOf = (dialog: Element) => Number((dialog as HTMLElement).style.zIndex)

/** Whoever had the focus before a dialog gets it back, and so does a field there whose list or calendar closes. */
export function returnFocus() {
  const openDialogs = new WeakSet<Element>()
  const openers = new WeakMap<Element, HTMLElement>()

  const menuOf = (element: EventTarget | null) =>
    (element as Element | null)?.closest?.('.v-menu > .v-overlay__content') ?? null

  document.addEventListener('focusin', ({ target, relatedTarget: former }) => {
    const dialog = (target as Element).closest('.v-dialog')
    // The kit leads into each dialog that has faded in, also when another one lies over it by then.
    const other = (former as Element | null)?.closest('.v-dialog.v-overlay--active[aria-modal=true]')
    const isLower = other && dialog && heightOf(dialog) < heightOf(other)
    if (isLower && target === dialog.querySelector('.v-overlay__content')) return (former as HTMLElement).focus()
    if (!dialog || openDialogs.has(dialog)) return
    openDialogs.add(dialog)
    nameDialog(dialog)

    const places = [former as HTMLElement | null, openers.get(menuOf(former)!)] // its menu may be closed by now
    const closing = new MutationObserver(() => {
      if (dialog.isConnected) return
      closing.disconnect()
      const isNowhere = () => document.activeElement === document.body
      for (const place of places) if (isNowhere()) place?.focus({ preventScroll: true })
      const opener = places.findLast(Boolean)
      if (!isNowhere() || opener?.isConnected) return
      if (opener)
        focusHeirOf(opener) // it was removed in the dialog
      else focusContent() // the dialog had opened by itself
    })
    closing.observe(dialog.parentElement!, { childList: true })
  })

  document.addEventListener('focusout', ({ target, relatedTarget: next }) => {
    const [left, entered] = [menuOf(target), menuOf(next)]
    // A list hands the focus on to its first entry before it tells that it came.
    if (entered && entered !== left) openers.set(entered, target as HTMLElement)
    // A closing menu is inert, which leaves the focus nowhere.
    if (left?.matches('[inert]') && !next) openers.get(left)?.focus({ preventScroll: true })
  })
}

/**
 * A dialog that fades takes no press any more. The kit rests closing menus only, so that a second Enter or a key that is
 * held down would save a second record.
 */
export const restClosingDialogs = () =>
  document.addEventListener(
    'click',
    (event) => {
      if (!(event.target as Element).closest('.v-dialog:not(.v-overlay--active)')) return
      event.preventDefault() // Enter in a field presses the button that submits
      event.stopPropagation()
    },
    { capture: true },
  )

const openOnes = () => document.querySelectorAll('.v-overlay--active:is(.v-dialog, .v-menu)')

/**
 * A double click is one press: its second click reaches neither the dialog or menu that the first has opened, where it
 * would answer a question that nobody has read, nor what lies around it, which would close it again. Nor does it reach
 * what lay behind something that the first has closed: "Cancel" would open another person's bill.
 */
export function restSecondClicks() {
  let before = new Set<Element>()
  let pressed: Element | null | undefined
  const remember = ({ target }: Event) => {
    before = new Set(openOnes())
    pressed = (target as Partial<Element>).closest?.('a, button, .v-overlay')
  }
  const isGone = () => pressed && (!pressed.isConnected || pressed.closest('.v-overlay:not(.v-overlay--active)'))
  const guard = (event: MouseEvent) => {
    if (!isRepeated(event) || (!isGone() && [...openOnes()].every((one) => before.has(one)))) return
    event.stopPropagation()
    if (event.type === 'click') event.preventDefault()
  }
  window.addEventListener('keydown', (event) => event.repeat || remember(event), { capture: true })
  window.addEventListener('mousedown', (event) => (event.detail > 1 ? guard(event) : remember(event)), {
    capture: true,
  })
  window.addEventListener('click', guard, { capture: true })
}

/** What is typed into a field that looks things up replaces the chosen one: for 3 days in place of 1 it found 13. */
export const replaceChosen = () =>
  document.addEventListener('focusin', ({ target }) => {
    if ((target as Element).matches('.v-autocomplete input')) (target as HTMLInputElement).select()
  })
