import { ref } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { bridge } from '@/core/bridge'
import { bus, useBus } from '@/core/bus'
import { statusOf } from '@/core/http'
import { useSession } from '@/core/session'
import { useBackup } from '@/store/backup'

const OFFLINE_COPY = '/offline-backup'

/**
 * Keeps the signed-in user up to date while a layout is open: fetched at the start, and whenever somebody asks for it.
 * With `leadsToOfflineCopy` an outage is recorded and leads to the offline copy; the kiosk stays where it is.
 */
export function useSignedInUser({ leadsToOfflineCopy }: { leadsToOfflineCopy: boolean }) {
  const session = useSession()
  const backup = useBackup()
  const router = useRouter()
  const route = useRoute()
  const loading = ref(false)
  let gettingStarted = false

  function succeed() {
    if (leadsToOfflineCopy) backup.serverStatus = 200
    if (gettingStarted) router.push('/getting-started')
    gettingStarted = false
    if (bridge.isNativePlatform) setTimeout(() => bridge.splashScreen.hide(), 500)
  }

  function fail(error: unknown) {
    const status = statusOf(error)
    if (status === undefined || status === 401 || status === 403) bus.emit('logoutFromApplication')
    if (!leadsToOfflineCopy || status === undefined) return
    backup.serverStatus = status
    if (status > 500 && route.path !== OFFLINE_COPY) router.push(OFFLINE_COPY)
  }

  async function fetchUser() {
    if (loading.value || session.busy) return // a sign-in fetches the user itself
    loading.value = true
    try {
      await session.fetchUser()
      session.takeFresh()
      succeed()
    } catch (error) {
      fail(error)
    } finally {
      loading.value = false
    }
  }

  useBus('fetchLoggedUser', (flag) => {
    gettingStarted = flag === true
    fetchUser()
  })
  // Right after a sign-in or a start the session has just fetched the user.
  if (session.takeFresh()) succeed()
  else fetchUser()

  return { loading }
}
