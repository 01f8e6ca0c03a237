import type { Area } from '@/areas'

declare module '@/core/bus' {
  interface Events {
    showOrderCardsDialog: void
  }
}

export default {
  pages: {
    '/gym/administration/modules': () => import('./modules/ModulesPage.vue'),
    '/gym/administration/settings': () => import('./settings/SettingsPage.vue'),
    '/gym/employees': () => import('./staff/StaffAccountsPage.vue'),
  },
  places: {
    'dashboard:getting-started': () => import('./IncompleteGymSettings.vue'),
  },
} satisfies Area
