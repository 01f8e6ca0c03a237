import { useIntervalFn, useTimeoutFn } from '@vueuse/core'
import { onBeforeUnmount, onMounted, watch } from 'vue'
import { reloadEverything } from '@/core/changes'
import { isServiceDown } from '@/core/outage'
import { useSession } from '@/core/session'
import { closeGlobalWebSocket, hasGlobalWebSocket, setGlobalWebSocket, subscribeUser } from '@/core/websocket'
import { bridge } from '@/platform/bridge'
import { bus, useBus, type SocketNotification } from '@/platform/bus'
import { useRoot } from '@/store'

/**
 * Listens to the signed-in person's pushes while a layout is open, and connects again after the connection was
 * lost. Each push goes onto the bus first, then to the layout.
 */
export function useUserChannel(onPush?: (push: SocketNotification, kind: string) => void) {
  const session = useSession()
  const root = useRoot()
  /** Pushes may have got lost since the screens loaded. */
  let hasGap = false

  function receive(push: SocketNotification) {
    const kind = push.type.split('\\').at(-1)!
    bus.emit(`notification:${kind}`, push)
    onPush?.(push, kind)
  }
  /**
   * The check-ins that were asked for because no push came. When theirs comes late, it may tell more, but isn't announced
   * once more.
   */
  const announced = new Set<unknown>()
  useBus('lostPush', (push) => {
    if (push.show_small_notification) announced.add(push.pip_id)
    receive(push)
    if (!root.hearsPushes) bus.emit('initItems') // others' pushes are lost, too
  })
  const hear = (push: SocketNotification) =>
    receive(announced.has(push.pip_id) ? { ...push, show_small_notification: false } : push)

  function catchUp() {
    if (hasGap) reloadEverything()
    else bus.emit('getDashboardInfo') // check-ins since the desk has loaded were not pushed
    hasGap = true // if this runs again, there was a time without pushes
  }

  async function connectNow() {
    const { user } = session
    if (!user || (hasGlobalWebSocket() && root.socketConnected)) return
    const socket = await setGlobalWebSocket()
    if (socket) subscribeUser(socket, user.id, hear, catchUp)
  }

  // Several reasons to connect at once make a single attempt. It is cancelled when the layout closes.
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
  watch(isServiceDown, (isDown) => isDown || reconnect())
  onBeforeUnmount(() => {
    stop()
    closeGlobalWebSocket()
  })

  const retry = useIntervalFn(connect, 10_000, { immediate: false })
  watch(
    () => root.socketConnected,
    (isConnected) => {
      if (isConnected) return retry.pause()
      hasGap = true
      retry.resume()
    },
    { immediate: true },
  )

  if (!bridge.isNativePlatform) return
  const appState = bridge.app.addListener('appStateChange', ({ isActive }) =>
    isActive ? connect() : closeGlobalWebSocket(),
  )
  onBeforeUnmount(async () => (await appState).remove())
}
