/*
 * Describes what the access area adds to the app: a page, dialogs, quick menus and a dashboard
 * panel, plus the bus events it declares. The components sit behind dynamic imports, so their code
 * loads when first asked for.
 */
import type { Area } from '@/areas'

/**
 * Merges into the bus's own `Events` interface; a tuple lists an event's arguments, `void` means
 * none.
 */
declare module '@/platform/bus' {
  interface Events {
    showLockerChangeMenu: [
      clientId: number,
      clientName: string,
      lockerGroupId: number,
      gender: 'man' | 'woman',
      lockerNumber: number,
      activator: string,
    ]
    /** A client who is in the gym has been given another locker. */
    lockerChanged: [clientId: number, lockerNumber: number]
    reloadLockers: void
    createNewDoorAccessLock: void
  }
}

/**
 * The first dialog is tied to a bus event, the second names none.
 */
export default {
  pages: {
    '/gym/locker-groups/history': () => import('./lockers/LockersHistoryPage.vue'),
  },
  dialogs: [
    [() => import('./lockers/LockerChangeMenu.vue'), 'showLockerChangeMenu'],
    [() => import('./benefit-cards/UpBalanseaBackgroundWrapper.vue')],
  ],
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
