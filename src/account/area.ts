import type { Area } from '@/areas'

declare module '@/platform/bus' {
  interface Events {
    showSwitchAccountDialog: void
    showChangeStaffAccountDialog: void
    setBiometricAuth: void
  }
}

export default {
  pages: {
    '/login': () => import('./LoginPage.vue'),
    '/logout': () => import('./LogoutPage.vue'),
    '/profile': () => import('./ProfilePage.vue'),
  },
  dialogs: [
    [() => import('./AccountSwitchDialog.vue'), 'showSwitchAccountDialog'],
    [() => import('./StaffAccountChangeDialog.vue'), 'showChangeStaffAccountDialog'],
  ],
} satisfies Area
