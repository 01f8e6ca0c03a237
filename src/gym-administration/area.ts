import type { Area } from '@/areas'
import type { GymOrder } from '@/store/gym-orders'

declare module '@/platform/bus' {
  interface Events {
    showOrderCardsDialog: void
    showPayByBankTransferDialog: GymOrder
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
    '/gym/administration/apps': () => import('./first-steps/AppsPage.vue'),
    '/getting-started': () => import('./first-steps/GettingStartedPage.vue'),
    '/gym-orders': () => import('./orders/OrdersPage.vue'),
    '/gym/affiliate-and-promotions': () => import('./orders/ReferralPage.vue'),
  },
  dialogs: [
    [() => import('./first-steps/startSetup')],
    [() => import('./orders/OrderCardsDialog.vue'), 'showOrderCardsDialog'],
  ],
  places: {
    'dashboard:getting-started': () => import('./IncompleteGymSettings.vue'),
  },
} satisfies Area
