import { reactive, shallowRef } from 'vue'
import type { CalendarEntry } from '../entry'

/** The event whose participants are looked at. One sheet serves all tiles of the calendar, which so stay light. */
export const openEvent = shallowRef<CalendarEntry>()

/** The ids of the events whose participants load or change: their tiles show it. */
export const busyEvents = reactive(new Set<number>())
