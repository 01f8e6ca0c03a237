import { h } from 'vue'
import type { CalendarEntry, CalendarViewType } from '../entry'
import EventParticipantsMenu from '../participants/EventParticipantsMenu.vue'
import { fillOf } from './entries'

interface Look {
  /** All but "month" begin with how full the event is. */
  calendarType: CalendarViewType
  showMultiselect: boolean
  eventTitleType: 'title' | 'attendees'
}

/** An event at its place in the calendar. They stand there by the hundred: each is one component, and no more. */
export const drawTile = (event: CalendarEntry, look: Look) =>
  h(EventParticipantsMenu, { event, ...look, class: 'calendar-event', style: { background: fillOf(event.color) } })
