import { useIntervalFn, useTimeoutFn } from '@vueuse/core'
import { onBeforeUnmount, onMounted, watch } from 'vue'
import { bridge } from '@/core/bridge'
import { bus, type SocketNotification } from '@/core/bus'
import { isOnline } from '@/core/network'
import { useSession } from '@/core/session'
import { closeGlobalWebSocket, hasGlobalWebSocket, setGlobalWebSocket, subscribeUser } from '@/core/websocket'
import { useRoot } from '@/store'
import { useBackup } from '@/store/backup'

/**
 * Listens to the signed-in person's pushes while a layout is open. Each goes onto the bus first, then to the layout.
 * With `keepsAlive` a lost connection is built again; the kiosk waits for the next fetch of the user.
 */
export function useUserChannel({
  keepsAlive,
  onPush,
}: {
  keepsAlive: boolean
  onPush?: (push: SocketNotification, kind: string) => void
}) {
  const session = useSession()
  const root = useRoot()
  const backup = useBackup()

  function receive(push: SocketNotification) {
    const kind = push.type.split('\\').at(-1)!
    bus.emit(`notification:${kind}`, push)
    onPush?.(push, kind)
  }

  async function connectNow() {
    const { user } = session
    if (!user || (keepsAlive && hasGlobalWebSocket() && root.socketConnected)) return
    const socket = await setGlobalWebSocket()
    if (socket) subscribeUser(socket, user.id, receive)
  }

  // A burst of reasons to connect makes one attempt; none is left when the layout closes.
  const { start: connect, stop } = useTimeoutFn(connectNow, 500, { immediate: false })
  const reconnect = () => {
    closeGlobalWebSocket()
    connect()
  }

  onMounted(connect)
  watch(
    () => session.user,
    (user, former) => ((user && user.id) === (former && former.id) ? connect() : reconnect()),
  )
  onBeforeUnmount(() => {
    stop()
    closeGlobalWebSocket()
  })
  if (!keepsAlive) return

  const retry = useIntervalFn(connect, 10_000, { immediate: false })
  watch(
    () => root.socketConnected,
    (connected) => (connected ? retry.pause() : retry.resume()),
    { immediate: true },
  )
  watch(
    () => backup.serverStatus,
    (status, former) => {
      if (former > 500 && status < 300) reconnect()
    },
  )
  watch(isOnline, (online) => {
    if (online) reconnect()
  })

  if (!bridge.isNativePlatform) return
  const appState = bridge.app.addListener('appStateChange', ({ isActive }) =>
    isActive ? connect() : closeGlobalWebSocket(),
  )
  onBeforeUnmount(async () => (await appState).remove())
}
