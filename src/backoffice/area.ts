import type { Area } from '@/areas'

export default {
  pages: {
    '/administration/api-keys': () => import('./api-keys/ApiKeysPage.vue'),
    '/administration/gyms': () => import('./gyms/GymsPage.vue'),
    '/administration/gyms/franchises': () => import('./franchises/FranchisesPage.vue'),
    '/administration/stats': () => import('./stats/StatsPage.vue'),
  },
} satisfies Area
