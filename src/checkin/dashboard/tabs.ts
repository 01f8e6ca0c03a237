/*
 * Lists the dashboard's tabs. Behind the fixed first tab come those whose place some area fills
 * and whose own condition, if there is one, holds.
 */
import { computed } from 'vue'
import { usePermissions } from '@/core/permissions'
import { useSwitches } from '@/core/switches'
import { hasPlace, type PlaceName } from '@/areas'
import { t, type TextKey } from '@/platform/texts'

interface HostedTab {
  key: string
  title: TextKey
  place: PlaceName
  props?: object
  isOn?: () => boolean
}

/**
 * The tabs after the first one, with parts that other areas bring. Each is built when it opens, and loads its own data.
 */
export const hostedTabs: HostedTab[] = [
  {
    key: 'opened-receipts',
    title: 'opened_receipts',
    place: 'dashboard:open-receipts',
    props: { inset: true },
    // A function, so the switch is read when the tabs are computed and not when this module loads.
    isOn: () => useSwitches().enableWarehouse,
  },
  { key: 'beeps-history', title: 'beep_history', place: 'dashboard:history' },
  {
    key: 'entries',
    title: 'one_time_entries',
    place: 'dashboard:entries',
    isOn: () => useSwitches().enableLockPoints,
  },
  {
    key: 'lock-point-logs',
    title: 'access_logs',
    place: 'dashboard:access-logs',
    isOn: () => useSwitches().enableLockPoints && usePermissions().isOwner,
  },
]

/**
 * Only the key and the title are passed on; the place and props of a tab have to be looked up in
 * `hostedTabs` by its key.
 */
export const useDashboardTabs = () =>
  computed(() => [
    { key: 'current', title: t('current_events') },
    ...hostedTabs
      .filter(({ place, isOn }) => hasPlace(place) && (isOn?.() ?? true))
      .map(({ key, title }) => ({ key, title: t(title) })),
  ])
