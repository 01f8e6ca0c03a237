/** The kit waits on a field with `autofocus` until it is seen. */
type Observed = HTMLElement & { _observe?: Record<string, { observer: IntersectionObserver }> }

/** Once the focus is in the dialog, it stays where the person puts it: on a busy device the kit comes much later. */
function forgetAutofocus(field: Observed) {
  for (const { observer } of Object.values(field._observe ?? {})) observer.disconnect()
  delete field._observe
}

/**
 * What the kit leaves out of a dialog that no button of its own opens: the element with `autofocus` gets the focus,
 * and afterwards whoever had it before gets it back. So does a field of the dialog whose list or calendar closes.
 */
export function guideDialogFocus() {
  const openDialogs = new WeakSet<Element>()
  const openers = new WeakMap<Element, HTMLElement>()

  document.addEventListener('focusin', ({ target, relatedTarget: former }) => {
    const dialog = (target as Element).closest('.v-dialog')
    // Of fields that come later, as with another tab: what is typed into one would go on in the other.
    if (dialog && (target as Element).matches('input, textarea'))
      for (const field of dialog.querySelectorAll<Observed>('[autofocus]')) if (field !== target) forgetAutofocus(field)
    if (!dialog || openDialogs.has(dialog)) return
    openDialogs.add(dialog)

    const first = dialog.querySelector<Observed>('[autofocus]')
    // Nobody has chosen a field yet. Out of a closing menu the kit leads to the first button or choice.
    if (!(target as Element).matches('input:not([type="radio"]), textarea, [contenteditable]')) first?.focus()
    if (first && !document.activeElement?.matches('.v-overlay__content')) forgetAutofocus(first)

    const closing = new MutationObserver(() => {
      if (dialog.isConnected) return
      closing.disconnect()
      const isNowhere = document.activeElement === document.body
      if (isNowhere && former instanceof HTMLElement) former.focus({ preventScroll: true })
    })
    closing.observe(dialog.parentElement!, { childList: true })
  })

  const menuOf = (element: EventTarget | null) =>
    (element as Element | null)?.closest?.('.v-menu > .v-overlay__content')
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

/** What is typed into a field that looks things up replaces the chosen one: for 3 days in place of 1 it found 13. */
export const replaceChosen = () =>
  document.addEventListener('focusin', ({ target }) => {
    if ((target as Element).matches('.v-autocomplete input')) (target as HTMLInputElement).select()
  })
