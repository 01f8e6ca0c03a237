import type { Area } from '@/areas'

declare module '@/core/bus' {
  interface Events {
    showOrderCardsDialog: void
  }
}

export default {
  places: {
    'dashboard:getting-started': () => import('./IncompleteGymSettings.vue'),
  },
} satisfies Area
