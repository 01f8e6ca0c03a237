import type { Area } from '@/areas'

export default {
  pages: {
    '/login': () => import('./LoginPage.vue'),
    '/logout': () => import('./LogoutPage.vue'),
    '/profile': () => import('./ProfilePage.vue'),
  },
  dialogs: {
    AccountSwitchDialog: () => import('./AccountSwitchDialog.vue'),
    StaffAccountChangeDialog: () => import('./StaffAccountChangeDialog.vue'),
  },
} satisfies Area
