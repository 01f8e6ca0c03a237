/*
 * Ties the check-in area to the rest of the app. It adds the area's events to the bus's types and
 * exports its pages, dialogs, quick menus and places. Components are given as functions that
 * import them, so their code is fetched only when one is called.
 */
import type { Area } from '@/areas'

/**
 * Merges with the bus's own `Events` and exists for the type checker only. A tuple names the
 * values that an event carries, in their order, and `void` means that it carries none.
 */
declare module '@/platform/bus' {
  interface Events {
    manualBeepClient: [clientId: number, clientName: string, inout: 'in' | 'out']
    showTicketSelect: [beepId: number, clientId: number, clientName: string]
    showModuleSelect: [beepId: number, clientId: number, clientName: string, kind: 'sauna' | 'solarium']
    showBeepDialog: number
    showEntrySpecialCardBottomSelect: [specialCardId: number]
    showCheckInDialog: void
    startNfcScanSession: void
    /** A code from the desk's scanner that nothing on the screen waits for. */
    cardScanned: string
    fireConfetti: void
    /** Empties every timeline. */
    'livepip:clear': void
    'beeprequests:clear': void
    /** Loads the dashboard's check-ins again. */
    getDashboardInfo: void
    /** Loads again who is in the gym now. */
    getInGymClients: void
    reloadOfflineBackups: void
    /** What was written down in an outage has changed. */
    refreshOfflineActions: void
    refreshOfflineNote: void
  }
}

/**
 * Each dialog is paired with the name of an event declared above, so a renamed event has to change
 * in both spots. The `dashboard:` places for history, entries and access logs are also named by
 * the tabs of the dashboard.
 */
export default {
  pages: {
    '/': () => import('./dashboard/DashboardPage.vue'),
    '/standalone-check-in': () => import('./kiosk/KioskPage.vue'),
    '/offline-backup': () => import('./offline/OfflineBackupPage.vue'),
  },
  dialogs: [
    [() => import('./dialogs/ManualBeepDialog.vue'), 'manualBeepClient'],
    [() => import('./dialogs/TicketSelectDialog.vue'), 'showTicketSelect'],
    [() => import('./dialogs/SaunaSolariumSelectDialog.vue'), 'showModuleSelect'],
    [() => import('./dialogs/ShowBeepDialog.vue'), 'showBeepDialog'],
    [() => import('./entry-card/EntrySpecialCardBottomSelect.vue'), 'showEntrySpecialCardBottomSelect'],
    [() => import('./kiosk/CheckInDialog.vue'), 'showCheckInDialog'],
    [() => import('./DeskScanner.vue'), 'cardScanned'],
    [() => import('./NfcCardScanner.vue'), 'startNfcScanSession'],
  ],
  quickMenus: {
    // The keys of the menus and places are the names by which they are registered; `satisfies`
    // checks the object against `Area` but keeps those exact keys in its type.
    inGym: () => import('./in-gym/InGymClientsMenu.vue'),
    visitor: () => import('./visitors/VisitorMenu.vue'),
  },
  places: {
    'client:check-in': () => import('./dialogs/ManualBeepButton.vue'),
    'dashboard:offline-changes': () => import('./offline/OfflineChangesCard.vue'),
    'dashboard:history': () => import('./history/BeepHistoryList.vue'),
    'dashboard:entries': () => import('./history/SpecialEntriesHistory.vue'),
    'dashboard:access-logs': () => import('./history/LockPointLogsHistory.vue'),
  },
} satisfies Area
