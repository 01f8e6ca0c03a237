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

  /** What each tab's list was searched for when it was last open. */
  const searches = new Map<Key, LocationQueryRaw[string]>()
  const tab = computed({
    get: () => keys().find((key) => key === chosen.value) ?? keys()[0]!,
    set(key) {
      if (key === tab.value) return
      searches.set(tab.value, route.query.search)
      chosen.value = key
      // The next tab's list is another one: it begins with its first page, and has its own search.
      const own = { search: searches.get(key), page: undefined, rows: undefined }
      router.replace({ query: { ...route.query, ...own, [name]: key } })
    },
  })
  return tab
}
