import type { Router } from 'vue-router'

/** Heard here before the router is made, which asks its guards as soon as it hears of it. */
let isBack = false
window.addEventListener('popstate', () => {
  isBack = true
  setTimeout(() => (isBack = false))
})

/**
 * With a dialog open, "back" is its Escape, and the page stays. The kit's own way overlooks it wherever it leads to the
 * page that the client started with, and leaves a dialog of the frame standing over another page.
 */
export const letBackCloseDialogs = (router: Router) =>
  router.beforeEach(() => {
    if (!isBack || !document.querySelector('.v-dialog.v-overlay--active > .v-overlay__scrim')) return true
    const escape = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true })
    document.activeElement!.dispatchEvent(escape)
    return false
  })
