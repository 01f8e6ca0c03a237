import type { Router } from 'vue-router'

/** Listens before the router is made, since the router calls its guards as soon as it hears of the same event. */
let isBack = false
window.addEventListener('popstate', () => {
  isBack = true
  setTimeout(() => (isBack = false))
})

/**
 * With a dialog open, the browser's "back" closes the dialog, as Escape does, and the page stays. The kit does so, too,
 * but not where "back" leads to the first page of the visit, and it leaves a dialog of the frame open over another
 * page.
 */
export const letBackCloseDialogs = (router: Router) =>
  router.beforeEach(() => {
    if (!isBack || !document.querySelector('.v-dialog.v-overlay--active > .v-overlay__scrim')) return true
    const escape = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true })
    document.activeElement!.dispatchEvent(escape)
    return false
  })
