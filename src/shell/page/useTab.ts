import { computed, ref, watch } from 'vue'
import { useRoute, useRouter, type LocationQueryRaw } from 'vue-router'

export interface TabEntry<Key extends string> {
  key: Key
  title: string
  count?: number
  mark?: { color: string; text: string }
}

/**
 * The open tab of a page. It is kept in the address, so that links can lead to it. If there is no such tab, the first
 * one is open; a tab may also appear later, with the page's data.
 */
export function useTab<Key extends string>(keys: () => readonly Key[], name = 'navigation') {
  const route = useRoute()
  const router = useRouter()
  const chosen = ref(route.query[name])
  watch(
    () => route.query[name],
    (asked) => (chosen.value = asked),
  )

  /** The search and page of each tab's list when it was last open. */
  const former = new Map<Key, LocationQueryRaw>()
  const tab = computed({
    get: () => keys().find((key) => key === chosen.value) ?? keys()[0]!,
    set(key) {
      if (key === tab.value) return
      const { search, page, rows, ...shared } = route.query
      former.set(tab.value, { search, page, rows })
      chosen.value = key
      router.replace({ query: { ...shared, ...former.get(key), [name]: key } })
    },
  })
  return tab
}
