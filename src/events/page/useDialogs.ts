import { inject, provide, ref, shallowReactive, shallowRef, type InjectionKey } from 'vue'
import { tellChange } from '@/core/changes'
import { useConfirmation } from '@/core/confirmation'
import { useEdited } from '@/core/edited'
import { useEvents, type EventTemplate } from '@/store/events'
import type { CalendarEntry } from '../entry'
import { entryOf } from './entries'
import { watchTrack } from './track'
import type { Plan } from './usePlan'

interface Moment {
  date: string | null
  /** "HH:mm", or `null` if a whole day was chosen. */
  time: string | null
  /** The track, if the calendar is a variable one. */
  trackIndex: number | null
  trackName: string | null
  /** What stood there when it was chosen. */
  track?: ReturnType<typeof watchTrack>
}
const noMoment: Moment = { date: null, time: null, trackIndex: null, trackName: null, track: undefined }

type EditorType = 'template' | 'event' | 'event_dropped'

/** The state of the page's dialogs. They can be opened from many places, but each exists only once. */
function createDialogs(plan: Plan) {
  /** A colleague can give a template to another trainer than the shown one. */
  const allTemplates = async () => (await useEvents().getEventTemplates([null])).data.event_templates
  const ofTemplate = () => useEdited<EventTemplate>(() => plan.allTemplates, plan.templates, allTemplates)
  const ofCalendar = () => useEdited(() => plan.eventCalendars, plan.list)
  /** When a new event begins. */
  const moment = shallowReactive<Moment>({ ...noMoment })
  const editor = ofTemplate()
  const signIn = useEdited<CalendarEntry>(() => undefined)
  const editorType = shallowRef<EditorType>()

  return {
    moment,
    editor,
    editorType,
    edit(type?: EditorType, template?: EventTemplate) {
      editorType.value = type
      editor.edit(template)
    },
    /** Publishes a class from a template, at the template's own time unless another one is given. */
    publish(type: 'event' | 'event_dropped', template: EventTemplate, date: string, time?: string | null) {
      Object.assign(moment, noMoment, { date, time })
      editorType.value = type
      editor.edit(template)
    },
    bulkEditor: ofTemplate(),
    signIn,
    setMoment: (next: Partial<Moment>) => Object.assign(moment, noMoment, next),
    /** Signs somebody in to a new event of a template. */
    signInAt(template: EventTemplate, next: Moment) {
      const start = `${next.date} ${next.time}`
      Object.assign(moment, next, { track: watchTrack(plan, next.trackIndex) })
      signIn.edit(entryOf({ ...template, date_from: start, start }))
    },
    calendar: ofCalendar(),
    calendarSettings: ofCalendar(),
    photos: ofTemplate(),
    repeater: ofTemplate(),
    /** Without a template it is the gym's text. */
    emailText: ofTemplate(),
    isEmbedding: ref(false),
    templateDeletion: useConfirmation(
      async ({ id }: EventTemplate) => {
        await useEvents().delete([id])
        tellChange('removed', 'reloadEventTemplates')
      },
      { closesOnFailure: true },
    ),
  }
}

const key: InjectionKey<ReturnType<typeof createDialogs>> = Symbol('dialogs')

/** Call it in the page. Everything within the page then gets the same dialogs by `useDialogs`. */
export function provideDialogs(plan: Plan) {
  const dialogs = createDialogs(plan)
  provide(key, dialogs)
  return dialogs
}
export const useDialogs = () => inject(key)!
