import { reactive, shallowRef } from 'vue'
import type { CalendarEntry } from '../entry'

/**
 * The event whose participants are shown. All events in the calendar share one sheet, since a sheet for each would slow
 * the calendar down.
 */
export const openEvent = shallowRef<CalendarEntry>()

/** The ids of the events whose participants are loading or being changed. The calendar shows it on them. */
export const busyEvents = reactive(new Set<number>())
