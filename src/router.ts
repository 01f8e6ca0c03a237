import { watch } from 'vue'
import { createRouter, createWebHistory, type RouteLocationNormalized } from 'vue-router'
import { bus } from './core/bus'
import { build, config } from './core/config'
import { guard } from './core/guards'
import { navigation } from './core/navigation'
import { useSession } from './core/session'
import { signOut } from './core/signOut'
import { t } from './core/texts'
import { preloadLayout } from './layouts'
import { routes } from './routes'

export const router = createRouter({
  history: createWebHistory(config._app.basePath),
  routes,
  scrollBehavior: (_to, _from, saved) => saved ?? { left: 0, top: 0 },
})

router.beforeEach((to, from) => {
  navigation.loading = to.path !== from.path
  navigation.broken = false
  return guard(to)
})

// With the page's own script, so that the former page stays until both are there, and both can be missed.
router.beforeResolve(preloadLayout)

router.afterEach((to) => {
  navigation.loading = false
  navigation.failure = to.matched.length ? null : { status: 404, message: 'This page could not be found' }
})

/** Without a network only what was fetched before can be shown: the page that is open, else the offline copy. */
function stayOffline(to: RouteLocationNormalized) {
  const isFirst = !router.currentRoute.value.matched.length
  if (isFirst && to.path !== '/offline-backup') router.replace('/offline-backup')
  else bus.emit('notifyActionError', [[t('your_internet_connection_is_unavailable')]])
}

const isMissingChunk = (error: Error) => /dynamically imported module|module script|preload CSS/i.test(error.message)

/** A new build has replaced the page's script: only the server knows the new one. Reloading once must do. */
function reloadFor(to: RouteLocationNormalized) {
  const key = `reloaded ${build} ${to.path}`
  if (sessionStorage.getItem(key)) return false
  sessionStorage.setItem(key, 'yes')
  location.assign(router.resolve(to).href)
  return true
}

router.onError((error: Error & { status?: number }, to) => {
  navigation.loading = false
  navigation.broken = true
  if (isMissingChunk(error)) {
    if (!navigator.onLine) return stayOffline(to)
    if (reloadFor(to)) return
  }
  console.error(error)
  navigation.failure = { status: error.status ?? 500, message: error.message }
})

/** Whoever signs in starts on the dashboard; whoever is signed out is led from there to the sign-in page. */
export function followSession() {
  const session = useSession()
  bus.on('logoutFromApplication', async () => {
    await signOut()
    await router.push('/login')
  })

  const whoIsIn = () => (session.loggedIn && session.user ? session.user.id : null)
  let who = whoIsIn()
  watch([() => session.busy, whoIsIn], ([busy, next]) => {
    if (busy || next === who) return
    who = next
    router.push({ path: '/', force: true })
  })
}
