import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/locker-groups/history': () => import('./lockers/LockersHistoryPage.vue'),
  },
  dialogs: {
    LockerChangeMenu: () => import('./lockers/LockerChangeMenu.vue'),
    UpBalanseaBackgroundWrapper: () => import('./benefit-cards/UpBalanseaBackgroundWrapper.vue'),
  },
  quickMenus: {
    doors: () => import('./DoorsMenu.vue'),
    lockers: () => import('./lockers/LockersMenu.vue'),
    multisport: () => import('./benefit-cards/MultisportMenu.vue'),
    upBalansea: () => import('./benefit-cards/UpBalanseaMenu.vue'),
  },
  places: {
    'dashboard:lockers': () => import('./lockers/LockersEvidence.vue'),
  },
} satisfies Area
