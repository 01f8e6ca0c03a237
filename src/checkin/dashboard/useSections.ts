import { computed, ref, watchEffect } from 'vue'
import { useSwitches } from '@/core/switches'
import { storage } from '@/platform/storage'

const KEY = 'pages-index-quickAccessActiveItems'

/** What the quick access can show. */
const sections = [
  { key: 'events', icon: 'mdi-calendar-check', isOn: () => useSwitches().enableEvents },
  { key: 'reservations', icon: 'mdi-calendar-month', isOn: () => useSwitches().enableReservables },
  { key: 'tickets', icon: 'mdi-cards', isOn: () => true },
] as const
export type Section = (typeof sections)[number]['key']

/** The sections that the gym has, and those that the device shows: always at least one of them. */
export function useSections() {
  const offered = computed(() => sections.filter(({ isOn }) => isOn()))
  const isOffered = (key: Section) => offered.value.some((section) => section.key === key)

  const stored = storage.get<Section[]>(KEY)
  const active = ref<Section[]>(Array.isArray(stored) ? stored : ['tickets'])
  watchEffect(() => {
    if (!active.value.some(isOffered)) active.value = [...active.value, offered.value[0]!.key]
  })

  return {
    offered,
    active: computed({
      get: () => active.value,
      set: (chosen) => storage.set(KEY, (active.value = chosen).filter(isOffered)),
    }),
    shows: (key: Section) => isOffered(key) && active.value.includes(key),
  }
}
