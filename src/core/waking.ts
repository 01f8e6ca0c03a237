import { onBeforeUnmount } from 'vue'
import { bridge } from '@/platform/bridge'

/** Runs whenever the phone's app comes back to the front: its settings may have been changed meanwhile. */
export function useWaking(look: () => void) {
  if (!bridge.isNativePlatform) return
  const listener = bridge.app.addListener('appStateChange', ({ isActive }) => void (isActive && look()))
  onBeforeUnmount(async () => (await listener).remove())
}
