import { computed, ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'

/** The open tab of a page. It stands in the address, so that a link leads to it; one that isn't there opens the first. */
export function useTab<Key extends string>(keys: () => readonly Key[]) {
  const route = useRoute()
  const router = useRouter()
  const asked = () => keys().find((key) => key === route.query.navigation)
  const chosen = ref(asked() ?? keys()[0])

  watch(
    () => route.query.navigation,
    () => (chosen.value = asked() ?? keys()[0]),
  )

  return computed({
    get: () => (keys().includes(chosen.value as Key) ? (chosen.value as Key) : keys()[0]!),
    set(key) {
      if (key === chosen.value) return
      chosen.value = key as typeof chosen.value
      router.replace({ query: { ...route.query, navigation: key } })
    },
  })
}
