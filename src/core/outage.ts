import { onScopeDispose } from 'vue'
import { useBackup } from '@/store/backup'
import { isOnline } from './network'
import { t } from './texts'

/** Whether the service can't be reached, by its own fault or the network's. */
export const isServiceDown = () => useBackup().serverStatus > 500 || !isOnline.value

/** Tells whether the service fails or the network. */
export const outageText = () =>
  t(isOnline.value ? 'we_are_currently_having_problems_with_our_servers' : 'your_internet_connection_is_unavailable')

const goingOn = new Set<() => boolean>()
/** Nobody is led away to the offline copy from a page that works on in an outage. */
export const isWorkingOn = () => [...goingOn].some((isSo) => isSo())
export function useWorksOn(isSo: () => boolean) {
  goingOn.add(isSo)
  onScopeDispose(() => goingOn.delete(isSo))
}
