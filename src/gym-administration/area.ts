import type { Area } from '@/areas'

declare module '@/core/bus' {
  interface Events {
    showOrderCardsDialog: void
  }
}

export default {
  pages: {
    '/gym/administration/categories': () => import('./categories/CategoriesPage.vue'),
    '/gym/administration/categories/:id': () => import('./categories/CategoryPage.vue'),
    '/gym/administration/modules': () => import('./modules/ModulesPage.vue'),
    '/gym/administration/rewards': () => import('./rewards/RewardsPage.vue'),
    '/gym/administration/settings': () => import('./settings/SettingsPage.vue'),
    '/gym/administration/shared-documents': () => import('./documents/SharedDocumentsPage.vue'),
    '/gym/employees': () => import('./staff/StaffAccountsPage.vue'),
  },
  places: {
    'dashboard:getting-started': () => import('./IncompleteGymSettings.vue'),
  },
} satisfies Area
