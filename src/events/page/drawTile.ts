import { h } from 'vue'
import type { CalendarEntry } from '../entry'
import EventParticipantsMenu from '../participants/EventParticipantsMenu.vue'
import { fillOf } from './entries'
import type { Plan } from './usePlan'

/** An event at its place in the calendar. They stand there by the hundred: each is one component, and no more. */
export const drawTile = (
  plan: Plan,
  event: CalendarEntry,
  choices: { calendarType: 'month' | 'week'; eventTitleType?: 'attendees' },
) =>
  h('div', { class: 'calendar-event', style: { background: fillOf(event.color) } }, [
    h(EventParticipantsMenu, { event, ...plan.tile, ...choices }),
  ])
