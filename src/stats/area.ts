import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/stats/charts': () => import('./page/ChartsPage.vue'),
    '/gym/stats/log': () => import('./log/LogPage.vue'),
    '/gym/stats/non-clients-attendance': () => import('./visitors/NonClientsAttendancePage.vue'),
    '/gym/stats/on-these-days': () => import('./days/OnTheseDaysPage.vue'),
  },
} satisfies Area
