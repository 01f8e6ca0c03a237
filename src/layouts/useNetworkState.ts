import { useTimeoutFn } from '@vueuse/core'
import { onBeforeUnmount } from 'vue'
import { bridge } from '@/core/bridge'
import { useRoot } from '@/store'

/** Follows the device's network while a layout is open. Going offline counts only when it lasts for a second. */
export function useNetworkState() {
  const root = useRoot()
  const look = async () => (root.isOffline = !(await bridge.network.getStatus()).connected)
  const { start: lookAgain, stop } = useTimeoutFn(look, 1000, { immediate: false })
  look() // it may have changed while no layout followed it

  const listener = bridge.network.addListener('networkStatusChange', ({ connected }) => {
    if (!connected) return lookAgain()
    stop()
    root.isOffline = false
  })
  onBeforeUnmount(async () => (await listener).remove())
}
