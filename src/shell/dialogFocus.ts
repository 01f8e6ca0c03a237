/**
 * What the kit leaves out of a dialog that no button of its own opens: the element with `autofocus` gets the focus,
 * and afterwards whoever had it before gets it back.
 */
export function guideDialogFocus() {
  const openDialogs = new WeakSet<Element>()

  document.addEventListener('focusin', ({ target, relatedTarget: former }) => {
    const dialog = (target as Element).closest('.v-dialog')
    if (!dialog || openDialogs.has(dialog)) return
    openDialogs.add(dialog)

    if ((target as Element).matches('.v-overlay__content')) dialog.querySelector<HTMLElement>('[autofocus]')?.focus()

    const closing = new MutationObserver(() => {
      if (dialog.isConnected) return
      closing.disconnect()
      const isNowhere = document.activeElement === document.body
      if (isNowhere && former instanceof HTMLElement) former.focus({ preventScroll: true })
    })
    closing.observe(dialog.parentElement!, { childList: true })
  })
}
