import { useTimeoutFn } from '@vueuse/core'
import { onBeforeUnmount } from 'vue'
import { bridge } from '@/platform/bridge'
import { useRoot } from '@/store'

/** Follows the device's network while a layout is open. Going offline counts only when it lasts for a second. */
export function useNetworkState() {
  const root = useRoot()
  const updateState = async () => (root.isOffline = !(await bridge.network.getStatus()).connected)
  const { start: updateLater, stop } = useTimeoutFn(updateState, 1000, { immediate: false })
  updateState() // the network may have changed while no layout followed it

  const listener = bridge.network.addListener('networkStatusChange', ({ connected }) => {
    if (!connected) return updateLater()
    stop()
    root.isOffline = false
  })
  onBeforeUnmount(async () => (await listener).remove())
}
