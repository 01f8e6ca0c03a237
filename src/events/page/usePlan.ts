import { useDebounceFn } from '@vueuse/core'
import { computed, inject, provide, proxyRefs, type InjectionKey } from 'vue'
import { useLoad } from '@/core/load'
import { useBus } from '@/platform/bus'
import { t } from '@/platform/texts'
import type { EventCalendar } from '@/store/event-calendars'
import { useEvents, type EventTemplate } from '@/store/events'
import { useCalendars } from './useCalendars'
import { useEntries, type EventsQuestion } from './useEntries'
import { useView } from './useView'
import { rangeOf } from './view'

/** `title_with_trainer` tells templates of one name apart. */
export type NamedTemplate = EventTemplate & { title_with_trainer: string }
const withTrainer = (template: EventTemplate): NamedTemplate => ({
  ...template,
  title_with_trainer: template.title + (template.trainer ? ` (${template.trainer})` : ''),
})

/** The state of the page of classes: its calendars, trainers, templates and events, and how they are shown. */
function createPlan() {
  const calendars = useCalendars()
  const { activeCalendar, activeTrainer, selectedTrainer } = calendars
  const view = useView(() => activeCalendar.value)

  const templates = useLoad(
    async (trainerId: number | null) => {
      const { data } = await useEvents().getEventTemplates([trainerId])
      return { ...data, event_templates: data.event_templates.map(withTrainer) }
    },
    { question: () => (calendars.list.data ? selectedTrainer.value : undefined) },
  )

  // Only the ids, or the events would be loaded again whenever the calendars are.
  const calendarId = computed(() => activeCalendar.value?.id)
  const trainerId = computed(() => activeTrainer.value?.id ?? null)
  const entries = useEntries((): EventsQuestion | undefined => {
    if (!calendarId.value) return undefined
    const finished = view.view.value !== 'month' || view.showsFinished.value
    return [...rangeOf(view.view.value, view.date.value), trainerId.value, calendarId.value, finished]
  })

  const allTemplates = computed(() => templates.data?.event_templates ?? [])
  const templatesOf = (calendar: EventCalendar) =>
    allTemplates.value.filter(({ event_calendar_id }) => event_calendar_id === calendar.id)

  const reloadEvents = useDebounceFn(entries.events.load, 100)
  useBus('initItems', () => Promise.all([calendars.list.load(), templates.load(), reloadEvents()]))
  useBus('reloadEvents', reloadEvents)
  useBus('reloadEventTemplates', templates.load)

  /** How every event is drawn. */
  const tile = computed(() => ({
    showMultiselect: entries.marking.value !== 'off',
    eventTitleType: view.titleType.value,
  }))

  return proxyRefs({
    ...calendars,
    ...view,
    ...entries,
    calendarId,
    templates,
    allTemplates,
    shownTemplates: computed(() =>
      view.showsOwnTemplates.value && activeCalendar.value ? templatesOf(activeCalendar.value) : allTemplates.value,
    ),
    /** How many people the largest class of a calendar takes, by its templates. A new calendar has none. */
    largestCapacityOf(calendar?: EventCalendar) {
      const capacities = calendar ? templatesOf(calendar).map(({ capacity }) => Number(capacity)) : []
      return capacities.length ? Math.max(...capacities) : null
    },
    trainerChoices: computed(() => [{ id: null, user: { name: t('everyone') } }, ...calendars.trainers.value]),
    allowedTickets: computed(() => templates.data?.allowedTickets ?? []),
    locks: computed(() => templates.data?.locks ?? []),
    tile,
    reloadEvents,
  })
}

export type Plan = ReturnType<typeof createPlan>
const key: InjectionKey<Plan> = Symbol('plan')

/** Call it in the page. Everything within the page then gets the same state by `usePlan`. */
export function providePlan() {
  const plan = createPlan()
  provide(key, plan)
  return plan
}
export const usePlan = () => inject(key)!
