/*
 * Holds each remembered setting twice: as the stored preference and as the value that applies now.
 * A variable calendar overrides only the current values, so the stored ones return when another
 * calendar opens. The setters write to both, except that the view 'day-variable' is never stored.
 */
import { useNow } from '@vueuse/core'
import { computed, ref, watch } from 'vue'
import { usePreference } from '@/core/preference'
import { useShownDay } from '@/core/today'
import type { EventCalendar } from '@/store/event-calendars'
import type { CalendarViewType } from '../entry'
import { step } from './view'

/** The calendar's view, its day, and its settings, which the device remembers. */
export function useView(calendar: () => EventCalendar | undefined) {
  const storedView = usePreference<CalendarViewType>('events-defaultCalendarType', 'month')
  const storedFinished = usePreference('showFinishedEvents-calendar', false)
  const storedOwnTemplates = usePreference('showOnlySelectedCalendarEvents-calendar', false)

  const now = useNow({ interval: 60_000 })
  const { today, day: date } = useShownDay()
  const current = ref(storedView.value)
  const showsFinished = ref(storedFinished.value)
  const showsOwnTemplates = ref(storedOwnTemplates.value)

  const view = computed({
    get: () => current.value,
    set(type) {
      // Without this, choosing the open view again would throw the day back to today.
      if (type === current.value) return
      current.value = type
      if (type === 'day-variable') return
      storedView.value = type
      date.value = today.value
    },
  })

  /** A variable calendar has a view of its own, which isn't remembered. */
  watch(
    calendar,
    (active) => {
      const isVariable = active?.type === 'variable'
      // Must be read before the next line overwrites `current`. Only leaving a variable calendar
      // resets the day; changing between two others keeps it.
      const isLeft = !isVariable && current.value === 'day-variable'
      current.value = isVariable ? 'day-variable' : storedView.value
      showsFinished.value = isVariable || storedFinished.value
      showsOwnTemplates.value = isVariable || storedOwnTemplates.value
      if (isLeft) date.value = today.value
    },
    { immediate: true },
  )

  return {
    now,
    today,
    date,
    view,
    showsFinished: computed({
      // A choice made here is stored even while a variable calendar is open.
      get: () => showsFinished.value,
      set: (shows) => (storedFinished.value = showsFinished.value = shows),
    }),
    showsOwnTemplates: computed({
      get: () => showsOwnTemplates.value,
      set: (shows) => (storedOwnTemplates.value = showsOwnTemplates.value = shows),
    }),
    titleType: usePreference<'title' | 'attendees'>('eventTitleType-calendar', 'title'),
    timeWindow: usePreference('variableCalendar-timeWindow', 15),
    movesByFinger: usePreference('events-moveSwitch', false),
    showsPanels: usePreference('events-eventsTrainersExpanded', true),
    // In a week, 2026-12-23 moves to 2026-12-30. By month, 2026-01-31 moves to 2026-02-28, since
    // Day.js stops at the month's end.
    move: (direction: 1 | -1) => (date.value = step(current.value, date.value, direction)),
  }
}
