import type { Area } from '@/areas'

export default {
  pages: {
    '/': () => import('./dashboard/DashboardPage.vue'),
    '/standalone-check-in': () => import('./kiosk/KioskPage.vue'),
    '/offline-backup': () => import('./offline/OfflineBackupPage.vue'),
  },
  dialogs: {
    ManualBeepDialog: () => import('./dialogs/ManualBeepDialog.vue'),
    TicketSelectDialog: () => import('./dialogs/TicketSelectDialog.vue'),
    SaunaSolariumSelectDialog: () => import('./dialogs/SaunaSolariumSelectDialog.vue'),
    ShowBeepDialog: () => import('./dialogs/ShowBeepDialog.vue'),
    EntrySpecialCardBottomSelect: () => import('./entry-card/EntrySpecialCardBottomSelect.vue'),
    PresentationCheckInWrapper: () => import('./kiosk/CheckInDialog.vue'),
    DeskScanner: () => import('./DeskScanner.vue'),
    NfcCardScanner: () => import('./NfcCardScanner.vue'),
  },
  quickMenus: {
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
