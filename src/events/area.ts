import type { Area } from '@/areas'
import type { GymEvent } from '@/store/events'

declare module '@/core/bus' {
  interface Events {
    reloadEvents: void
    reloadEventTemplates: void
    /** Who is signed in to the event whose sheet is open. */
    reloadEventParticipants: void
    /** An hour and a minute of two digits, for an event that begins then. */
    showCreateEventBottomSheet: [date: string, hour?: string, minute?: string]
    updateCreateEventCourses: [event: GymEvent]
    /** Where somebody pressed into the week of a template's repeaters, "HH:mm" and 0 for Sunday. */
    updateRepeaterTimeAndDay: [time: string, weekday: number]
  }
}

export default {
  pages: {
    '/gym/events': () => import('./page/EventsPage.vue'),
  },
} satisfies Area
