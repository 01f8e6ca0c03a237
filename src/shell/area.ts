import type { Area } from '@/areas'
import type { EventCalendar } from '@/store/event-calendars'
import type { EventTemplate } from '@/store/events'
import type { TicketTemplate } from '@/store/tickets'
import type { Snack } from './frame/notifier'

declare module '@/platform/bus' {
  interface Events {
    makesnack: Snack
    showNavigationDrawer: void
    showSearchBottomSheet: void
    showGlobalHelp: boolean
    showLogoutDialog: void
    reorderItems:
      | [kind: 'tickets', items: TicketTemplate[]]
      | [kind: 'events', items: EventTemplate[]]
      | [kind: 'event_calendars', items: EventCalendar[]]
    /** Loads the navigation's counters anew. */
    getSidebarInfo: void
    getProductsList: void
    getAssignableCategories: void
    /** Asks which card terminals the gym has. */
    getDotypayTerminals: void
    /** Asks whether the gym's card terminal works. */
    diagnoseConnectedTerminal: void
    makeManualOfflineBackup: void
    /** Somebody has tried something that needs the network, without one. */
    blinkOffline: void
  }
}

export default {
  pages: {
    '/gym': () => import('./page/GymPage.vue'),
    '/gym/quick-access': () => import('./page/QuickAccessPage.vue'),
  },
  quickMenus: {
    notes: () => import('./navigation/NotesNavigationPartial.vue'),
  },
} satisfies Area
