import type { Router } from 'vue-router'

/** Listens before the router is made, since the router calls its guards as soon as it hears of the same event. */
let isBack = false
window.addEventListener('popstate', () => {
  isBack = true
  setTimeout(() => (isBack = false))
})

/** What lies over the page: a dialog, unless the page can be used beside it, a menu, or the navigation of a phone. */
const overPage = '.v-dialog.v-overlay--active > .v-overlay__scrim, .v-menu.v-overlay--active, .side-navigation.open'

/**
 * With something open over the page, the browser's "back", which is also the back button of a phone, closes that, as
 * Escape does, and the page stays. The kit does so, too, but not where "back" leads to the first page of the visit, and it
 * leaves a dialog of the frame open over another page.
 */
export const letBackClose = (router: Router) =>
  router.beforeEach(() => {
    if (!isBack || !document.querySelector(overPage)) return true
    const escape = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true })
    document.activeElement!.dispatchEvent(escape)
    return false
  })
