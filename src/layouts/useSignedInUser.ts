import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { endsSession, useSession } from '@/core/session'
import { noteEnd } from '@/core/tabs'
import { bridge } from '@/platform/bridge'
import { bus, useBus } from '@/platform/bus'
import { statusOf } from '@/platform/http'
import { useBackup } from '@/store/backup'
import { leadBack } from './detour'
import { useOutage } from './useOutage'

const TIMEOUT = 10_000

/**
 * Keeps the signed-in user up to date while a layout is open: fetched at the start, and whenever somebody asks for it.
 * These requests also show whether the service works. With `leadsToOfflineCopy`, a long outage leads to the offline
 * copy; the kiosk stays where it is. With `signsOut`, people are signed out when the service no longer knows them; the
 * back office stays open.
 */
export function useSignedInUser({
  leadsToOfflineCopy,
  signsOut = true,
}: {
  leadsToOfflineCopy: boolean
  signsOut?: boolean
}) {
  const session = useSession()
  const backup = useBackup()
  const router = useRouter()
  const loading = ref(false)
  let running: Promise<void> | undefined
  let gettingStarted = false

  function succeed() {
    backup.serverStatus = 200
    leadBack(router)
    if (gettingStarted) router.push('/getting-started')
    gettingStarted = false
    if (bridge.isNativePlatform) setTimeout(() => bridge.splashScreen.hide(), 500)
  }

  function fail(error: unknown) {
    const status = statusOf(error)
    if (signsOut && endsSession(error)) {
      if (!session.signingOut) noteEnd()
      bus.emit('logoutFromApplication')
    }
    if (status !== undefined) backup.serverStatus = status
  }

  async function fetchNow() {
    loading.value = true
    try {
      await session.fetchUser(TIMEOUT)
      session.takeFresh()
      succeed()
    } catch (error) {
      fail(error)
    } finally {
      loading.value = false
      running = undefined
    }
  }

  /** Joins a fetch that is under way. A sign-in fetches the user itself. */
  const fetchUser = async () => (session.busy ? undefined : (running ??= fetchNow()))

  useBus('fetchLoggedUser', (flag) => {
    gettingStarted = flag === true
    fetchUser()
  })
  // Right after a sign-in or a start the session has just fetched the user.
  if (session.takeFresh()) succeed()
  else fetchUser()
  useOutage(fetchUser, leadsToOfflineCopy)

  return { loading }
}
