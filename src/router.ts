import { watch } from 'vue'
import { createRouter, createWebHistory, type RouteLocationNormalized } from 'vue-router'
import { tellFailure } from './core/failures'
import { guard } from './core/guards'
import { navigation } from './core/navigation'
import { whenLongEnough } from './core/scroll'
import { useSession } from './core/session'
import { signOut } from './core/signOut'
import { mayDiscard } from './core/unsaved'
import { fetchVersion, reloadFor } from './core/version'
import { layoutOf, preloadLayout } from './layouts'
import { followDetours, isDetour, leadToOfflineCopy, OFFLINE_COPY, restingPlace } from './layouts/detour'
import { bus } from './platform/bus'
import { config } from './platform/config'
import { isMissingScript } from './platform/http'
import { routes } from './routes'
import { letBackClose } from './shell/backButton'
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
followDetours(router, layoutOf)
letBackClose(router)

router.beforeEach((to, from) => {
  // Breadcrumbs and old links end with "/". The navigation compares addresses, and lists store their filters by
  // address: both know only the one without "/".
  const path = to.path.replace(/(.)\/+$/, '$1')
  if (path !== to.path) return { path, query: to.query, hash: to.hash }
  navigation.loading = to.path !== from.path
  navigation.broken = false
  return guard(to)
})

// Asks before typed text is lost, but not people who can't stay on the page: those who are signed out, who hand over to
// a colleague, or whom an outage leads to the offline copy and back.
router.beforeEach((to, from) => {
  const isByOutage = from.path === OFFLINE_COPY || isDetour(to)
  const mayStay = useSession().loggedIn && !useRoot().switchingAccount && !isByOutage
  return !mayStay || to.path === from.path || mayDiscard()
})

// The layout's script is fetched together with the page's own. So the former page stays until both are there, and
// `onError` below also hears of a missing layout.
router.beforeResolve(preloadLayout)

router.afterEach((to) => {
  navigation.loading = false
  navigation.failure = to.matched.length
    ? null
    : { status: 404, message: 'This page could not be found', path: to.fullPath }
})

/**
 * Handles a page whose script can't be fetched. Resolves with false if the error has to be shown in place of the page.
 */
async function handleMissingScript(to: RouteLocationNormalized, error: Error) {
  const version = await fetchVersion()
  if (!navigation.broken) return true // another page has been opened meanwhile
  if (version && (await reloadFor(to.path, () => location.assign(router.resolve(to).href)))) return true
  if (router.currentRoute.value.matched.length) tellFailure(error)
  else if (!version && to.path !== OFFLINE_COPY) leadToOfflineCopy(router, to.fullPath)
  else return false
  return true
}

router.onError(async (error: Error & { status?: number }, to) => {
  navigation.loading = false
  navigation.broken = true
  if (isMissingScript(error) && (await handleMissingScript(to, error))) return
  console.error(error)
  navigation.failure = { status: error.status ?? 500, message: error.message, path: to.fullPath }
})

/** Whether the first navigation has ended: with a page, or with a failure that is shown in its place. */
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

  const signedInId = () => (session.loggedIn && session.user ? session.user.id : null)
  let lastId = signedInId()
  watch([() => session.busy, signedInId], ([busy, id]) => {
    if (busy || id === lastId) return
    lastId = id
    router.push({ path: '/', force: true })
  })
}
