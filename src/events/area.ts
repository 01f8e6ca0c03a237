import type { Area } from '@/areas'
import type { GymEvent } from '@/store/events'

declare module '@/platform/bus' {
  interface Events {
    reloadEvents: void
    reloadEventTemplates: void
    /** Loads the participants of the open event again. */
    reloadEventParticipants: void
    /** Asks how a new event on this day is to be created. The hour and the minute have two digits. */
    showCreateEventBottomSheet: [date: string, hour?: string, minute?: string]
    updateCreateEventCourses: [event: GymEvent]
    /**
     * Tells which time was pressed in the calendar of a template's repeaters: "HH:mm", and the weekday from 0 for
     * Sunday.
     */
    updateRepeaterTimeAndDay: [time: string, weekday: number]
  }
}

export default {
  pages: {
    '/gym/events': () => import('./page/EventsPage.vue'),
  },
} satisfies Area
