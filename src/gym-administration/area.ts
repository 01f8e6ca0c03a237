import type { Area } from '@/areas'

export default {
  places: {
    'dashboard:getting-started': () => import('./IncompleteGymSettings.vue'),
  },
} satisfies Area
