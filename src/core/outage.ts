import { useBackup } from '@/store/backup'
import { isOnline } from './network'
import { t } from './texts'

/** Whether the service can't be reached, by its own fault or the network's. */
export const isServiceDown = () => useBackup().serverStatus > 500 || !isOnline.value

/** Which of the two it is. */
export const outageText = () =>
  t(isOnline.value ? 'we_are_currently_having_problems_with_our_servers' : 'your_internet_connection_is_unavailable')
