import { kit } from './shell/kit' // first: it sets the order of the style layers
import { until } from '@vueuse/core'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { loadRouteLocation, type RouteLocationResolved } from 'vue-router'
import Client from './App.vue'
import { registerComponents } from './components'
import { awaitFirstScreen } from './core/drawn'
import { startLanguage } from './core/language'
import { useSession } from './core/session'
import { whenIdle } from './core/utilities'
import { bridge, startBridge } from './platform/bridge'
import { loadFallbackTexts } from './platform/texts'
import { preloadLayout } from './layouts'
import { followSession, isSettled, router } from './router'

async function start() {
  const app = createApp(Client).use(createPinia()).use(kit)
  registerComponents(app)
  startBridge()
  preload(router.resolve(location.pathname)) // while the service is asked who is signed in
  await Promise.all([startLanguage(), useSession().start()])
  followSession()
  app.use(router)
  await router.isReady().catch(() => until(isSettled).toBe(true)) // what went wrong is shown in place of the page
  awaitFirstScreen()
  app.mount('#app')
  whenIdle(loadTheRest)
}

/** Fetches the scripts of a page and its layout before they are needed. */
function preload(route: RouteLocationResolved) {
  Promise.all([preloadLayout(route), loadRouteLocation(route)]).catch(() => {}) // the navigation reports the failure
}

/**
 * What the first screen didn't need. The sign-in and the offline copy must open when the network is gone, and the
 * clients are what a desk opens next.
 */
function loadTheRest() {
  loadFallbackTexts()
  if (import.meta.env.PROD && !bridge.isNativePlatform) navigator.serviceWorker?.register('/worker.js').catch(() => {})
  for (const path of ['/login', '/offline-backup', '/gym/clients']) preload(router.resolve(path))
}

// Started as a separate task: for a request that begins while this script runs for the first time, the browser looks up
// the line of code that sent it, and reads the whole script again for that.
queueMicrotask(start)
