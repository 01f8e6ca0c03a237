import { onScopeDispose } from 'vue'
import { isOnline } from '@/platform/network'
import { t } from '@/platform/texts'
import { useBackup } from '@/store/backup'

/** Whether the service can't be reached, by its own fault or the network's. */
export const isServiceDown = () => useBackup().serverStatus > 500 || !isOnline.value

/** Tells whether the service fails or the network. */
export const outageText = () =>
  t(isOnline.value ? 'we_are_currently_having_problems_with_our_servers' : 'your_internet_connection_is_unavailable')

const working = new Set<() => boolean>()
/** An outage leads people to the offline copy, except from a page that can go on working. */
export const isWorkingOn = () => [...working].some((worksOn) => worksOn())
export function useWorksOn(worksOn: () => boolean) {
  working.add(worksOn)
  onScopeDispose(() => working.delete(worksOn))
}
