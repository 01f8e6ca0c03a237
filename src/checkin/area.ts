import type { Area } from '@/areas'

export default {
  pages: {
    '/': () => import('./dashboard/DashboardPage.vue'),
  },
  dialogs: {
    NfcCardScanner: () => import('./NfcCardScanner.vue'),
  },
} satisfies Area
