/*
 * Turns the events that the question asks for into entries, which a search narrows to `shown` and
 * the flag `selected` on each entry to `marked`. The start of a load ends the search and the
 * marking, and loaded events set the first hour. The watchers on the load run synchronously, so
 * the state changes together with it.
 */
import { useDebounceFn } from '@vueuse/core'
import { computed, ref, watch } from 'vue'
import { useLoad } from '@/core/load'
import { useEvents } from '@/store/events'
import { entryOf, firstHourOf } from './entries'
import { findEntries } from './findEntries'

export type EventsQuestion = Parameters<ReturnType<typeof useEvents>['getEvents']>[0]

/** The events of the calendar, what a search leaves of them, and which are marked. */
export function useEntries(question: () => EventsQuestion | undefined) {
  const events = useLoad(
    async (values: EventsQuestion) => (await useEvents().getEvents(values)).data.events.map(entryOf),
    { question },
  )

  const search = ref('')
  /** The text that is searched for. It follows `search` once typing pauses. */
  const searched = ref('')
  watch(
    search,
    useDebounceFn(() => (searched.value = search.value), 300),
  )
  const marking = ref<'off' | 'multiple' | 'all'>('off')
  const firstHour = ref(6) // until the events have loaded
  const entries = computed(() => events.data ?? [])
  const shown = computed(() => findEntries(entries.value, searched.value))
  const marked = computed(() => shown.value.filter(({ selected }) => selected))

  watch(
    () => events.loading,
    (isLoading) => {
      if (!isLoading) return
      // Both refs are emptied, so the full list is back at once instead of 300 ms later.
      search.value = searched.value = ''
      marking.value = 'off'
    },
    { flush: 'sync' },
  )
  watch(
    () => events.data,
    (loaded) => loaded && (firstHour.value = firstHourOf(loaded)),
    { flush: 'sync' },
  )

  return {
    events,
    search,
    isSearching: computed(() => search.value !== searched.value),
    entries,
    shown,
    firstHour,
    marking,
    marked,
    nextMarking() {
      marking.value = ({ off: 'multiple', multiple: 'all', all: 'off' } as const)[marking.value]
      // Marks only what the search leaves, whereas turning marking off also clears entries that a
      // later search has hidden.
      if (marking.value === 'all') shown.value.forEach((entry) => (entry.selected = true))
      if (marking.value === 'off') entries.value.forEach((entry) => (entry.selected = false))
    },
  }
}
