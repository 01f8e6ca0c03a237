import dayjs from 'dayjs'
import { watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { navigation } from '@/core/navigation'
import { useShownDay } from '@/core/today'
import { useTab } from '@/shell/page/useTab'

export const TAB_NAME = 'reservable'
/** The tab of all resources. */
export const OVERVIEW = ''

const readDay = (text: unknown) =>
  typeof text === 'string' && dayjs(text).format('YYYY-MM-DD') === text ? text : undefined

/**
 * The open tab and the day, which stand in the address for reloads and links. A link that names only a resource keeps
 * the day. `ids` are the resources that have a tab, undefined until they are loaded.
 */
export function useAddress(ids: () => number[] | undefined) {
  const route = useRoute()
  const router = useRouter()
  const tab = useTab(() => [OVERVIEW, ...(ids() ?? []).map(String)], TAB_NAME)

  const { today, day } = useShownDay(readDay(route.query.date))
  watch(
    () => route.query.date,
    (asked) => (day.value = readDay(asked) ?? day.value),
  )

  watch(
    () => [ids() && tab.value, day.value === today.value ? undefined : day.value, route.query] as const,
    ([shown = route.query[TAB_NAME], date]) => {
      if (route.query[TAB_NAME] === shown && route.query.date === date) return
      if (navigation.loading) return // somebody is leaving, and a new address would keep them here
      router.replace({ query: { ...route.query, [TAB_NAME]: shown, date } })
    },
    { immediate: true },
  )

  return { tab, today, day }
}
