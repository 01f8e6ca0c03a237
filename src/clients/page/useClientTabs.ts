import { computed, watch } from 'vue'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { useTab } from '@/shell/page/useTab'
import type { Client } from '@/store/clients'

export type TabKey = 'overview' | 'activity' | 'discounts' | 'arrears' | 'notes' | 'visits' | 'stats' | 'sales'

/** The events at which the card in a tab loads again. */
const reloads = {
  activity: 'getClientActivities',
  discounts: 'getClientDiscounts',
  arrears: 'getClientArrears',
  notes: 'getClientNotes',
} as const

const isIn = <Keys extends object>(keys: Keys, key: PropertyKey): key is keyof Keys => key in keys

/** The tabs of a client's page. The open one stands in the address, so that a link leads to it. */
export function useClientTabs(client: () => Client | undefined) {
  const tabs = computed((): { key: TabKey; title: string; count?: number }[] => [
    { key: 'overview', title: t('overview') },
    { key: 'activity', title: t('activity') },
    { key: 'discounts', title: t('discounts') },
    { key: 'arrears', title: t('arrears'), count: client()?.arrears_count },
    { key: 'notes', title: t('notes'), count: client()?.notes_count },
    { key: 'visits', title: t('visits') },
    { key: 'stats', title: `${t('stats')} - ${t('events')}` },
    { key: 'sales', title: t('sales') },
  ])

  const tab = useTab(() => tabs.value.map(({ key }) => key))
  const showsFigures = computed(() => ['visits', 'stats', 'sales'].includes(tab.value))

  const reloadCard = () => isIn(reloads, tab.value) && bus.emit(reloads[tab.value])

  watch(tab, (key) => {
    if (key === 'arrears' || key === 'activity') reloadCard()
  })

  return { tabs, tab, showsFigures, reloadCard }
}
