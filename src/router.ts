import { watch } from 'vue'
import { createRouter, createWebHistory, type RouteLocationNormalized } from 'vue-router'
import { bus } from './core/bus'
import { build, config } from './core/config'
import { tellFailure } from './core/failures'
import { guard } from './core/guards'
import { isMissingScript } from './core/http'
import { navigation } from './core/navigation'
import { whenLongEnough } from './core/scroll'
import { useSession } from './core/session'
import { signOut } from './core/signOut'
import { mayDiscard } from './core/unsaved'
import { fetchVersion } from './core/version'
import { preloadLayout } from './layouts'
import { followDetours, isDetour, leadToOfflineCopy, OFFLINE_COPY, restingPlace } from './layouts/detour'
import { routes } from './routes'
import { letBackCloseDialogs } from './shell/backButton'
import { useRoot } from './store'

export const router = createRouter({
  history: createWebHistory(config._app.basePath),
  routes,
  scrollBehavior(to, from, saved) {
    if (saved) return whenLongEnough(saved)
    const isSearch = to.path === from.path && document.activeElement?.matches('input, textarea')
    return isSearch ? false : { left: 0, top: restingPlace(to, from) }
  },
})
followDetours(router)
letBackCloseDialogs(router)

router.beforeEach((to, from) => {
  // Breadcrumbs and old links end so. The navigation marks, and lists keep, what stands at the address without it.
  const path = to.path.replace(/(.)\/+$/, '$1')
  if (path !== to.path) return { path, query: to.query, hash: to.hash }
  navigation.loading = to.path !== from.path
  navigation.broken = false
  return guard(to)
})

// Who is signed out, gives way to a colleague or is led to the offline copy and back can't stay.
router.beforeEach((to, from) => {
  const isLed = from.path === OFFLINE_COPY || isDetour(to)
  const mayStay = useSession().loggedIn && !useRoot().switchingAccount && !isLed
  return !mayStay || to.path === from.path || mayDiscard()
})

// With the page's own script, so that the former page stays until both are there, and both can be missed.
router.beforeResolve(preloadLayout)

router.afterEach((to) => {
  navigation.loading = false
  navigation.failure = to.matched.length
    ? null
    : { status: 404, message: 'This page could not be found', path: to.fullPath }
})

/** A new build has replaced the page's script: only the server knows the new one. Reloading once must do. */
function reloadFor(to: RouteLocationNormalized) {
  const key = `reloaded ${build} ${to.path}`
  if (sessionStorage.getItem(key)) return false
  sessionStorage.setItem(key, 'yes')
  location.assign(router.resolve(to).href)
  return true
}

/** What became of a page whose script can't be fetched. Nothing when there is none to show in its place. */
async function doWithout(to: RouteLocationNormalized, error: Error) {
  const version = await fetchVersion()
  if (!navigation.broken) return true // somebody has gone on meanwhile
  if (version && version !== build && reloadFor(to)) return true
  if (router.currentRoute.value.matched.length) tellFailure(error)
  else if (!version && to.path !== OFFLINE_COPY) leadToOfflineCopy(router, to.fullPath)
  else return false
  return true
}

router.onError(async (error: Error & { status?: number }, to) => {
  navigation.loading = false
  navigation.broken = true
  if (isMissingScript(error) && (await doWithout(to, error))) return
  console.error(error)
  navigation.failure = { status: error.status ?? 500, message: error.message, path: to.fullPath }
})

/** There is a page, or a failure to show in its place. */
export const isSettled = () => router.currentRoute.value.matched.length > 0 || navigation.failure !== null

/** Whoever signs in starts on the dashboard; whoever is signed out is led from there to the sign-in page. */
export function followSession() {
  const session = useSession()
  bus.on('logoutFromApplication', async () => {
    await signOut()
    await router.push('/login')
  })

  // Whoever loses the right to a page leaves it at once.
  watch(
    () => session.user,
    () => {
      const { value: page } = router.currentRoute
      const instead = session.loggedIn && !session.busy && page.matched.length ? guard(page) : true
      if (instead !== true) router.push(instead)
    },
  )

  const whoIsIn = () => (session.loggedIn && session.user ? session.user.id : null)
  let who = whoIsIn()
  watch([() => session.busy, whoIsIn], ([busy, next]) => {
    if (busy || next === who) return
    who = next
    router.push({ path: '/', force: true })
  })
}
