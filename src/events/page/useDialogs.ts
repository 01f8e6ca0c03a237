import { inject, provide, shallowReactive, shallowRef, type InjectionKey } from 'vue'
import { tellChange } from '@/core/changes'
import { useConfirmation } from '@/core/confirmation'
import type { EventCalendar } from '@/store/event-calendars'
import { useEvents, type EventTemplate } from '@/store/events'
import type { CalendarEntry } from '../entry'
import { entryOf } from './entries'

/** A dialog and what it is about, which stays while it fades. */
const opening = <Item>() => {
  const dialog = shallowReactive({
    isOpen: false,
    item: null as Item | null,
    open(item: Item | null = null) {
      dialog.item = item
      dialog.isOpen = true
    },
  })
  return dialog
}

interface Moment {
  date: string | null
  /** "HH:mm", missing where a whole day was chosen. */
  time: string | null
  /** In a variable calendar. */
  trackIndex: number | null
  trackName: string | null
}
const noMoment: Moment = { date: null, time: null, trackIndex: null, trackName: null }

type EditorType = 'template' | 'event' | 'event_dropped'

/** The dialogs around the calendar: what opens them stands in many places, the dialogs only once. */
function createDialogs() {
  /** When a new event begins. */
  const moment = shallowReactive<Moment>({ ...noMoment })
  const editor = opening<EventTemplate>()
  const signIn = opening<CalendarEntry>()
  const editorType = shallowRef<EditorType>()

  return {
    moment,
    editor,
    editorType,
    edit(type?: EditorType, template: EventTemplate | null = null) {
      editorType.value = type
      editor.open(template)
    },
    /** From a template, which keeps its own start unless there is a time. */
    publish(type: 'event' | 'event_dropped', template: EventTemplate, date: string, time?: string | null) {
      Object.assign(moment, noMoment, { date, time })
      editorType.value = type
      editor.open({ ...template, start: time ? `${date} ${time}:00` : template.start })
    },
    bulkEditor: opening<EventTemplate>(),
    signIn,
    setMoment: (next: Partial<Moment>) => Object.assign(moment, noMoment, next),
    /** Signs somebody in to a new event of a template. */
    signInAt(template: EventTemplate, next: Moment) {
      const start = `${next.date} ${next.time}`
      Object.assign(moment, next)
      signIn.open(entryOf({ ...template, date_from: start, start }))
    },
    calendar: opening<EventCalendar>(),
    calendarSettings: opening<EventCalendar>(),
    photos: opening<EventTemplate>(),
    repeater: opening<EventTemplate>(),
    /** Without a template it is the gym's text. */
    emailText: opening<EventTemplate>(),
    embed: opening(),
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

/** The page's own, for everything within it. */
export function provideDialogs() {
  const dialogs = createDialogs()
  provide(key, dialogs)
  return dialogs
}
export const useDialogs = () => inject(key)!
