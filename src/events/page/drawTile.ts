import { h } from 'vue'
import type { CalendarEntry, CalendarViewType } from '../entry'
import EventParticipantsMenu from '../participants/EventParticipantsMenu.vue'
import { fillOf } from './entries'

interface Look {
  /** In all views but "month", the bar that shows how full the event is comes first. */
  calendarType: CalendarViewType
  showMultiselect: boolean
  eventTitleType: 'title' | 'attendees'
}

/** Draws an event in the calendar. There may be hundreds of them, so each is a single component. */
export const drawTile = (event: CalendarEntry, look: Look) =>
  h(EventParticipantsMenu, { event, ...look, class: 'calendar-event', style: { background: fillOf(event.color) } })
