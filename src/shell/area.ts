import type { Area } from '@/areas'
import type { EventCalendar } from '@/store/event-calendars'
import type { EventTemplate } from '@/store/events'
import type { TicketTemplate } from '@/store/tickets'
import type { Snack } from './frame/notifier'

declare module '@/core/bus' {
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
    /** The navigation's counters. */
    getSidebarInfo: void
    getProductsList: void
    getAssignableCategories: void
    /** Which card terminals the gym has. */
    getDotypayTerminals: void
    /** How the gym's card terminal is. */
    diagnoseConnectedTerminal: void
    makeManualOfflineBackup: void
    /** Somebody tried what needs the network. */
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
