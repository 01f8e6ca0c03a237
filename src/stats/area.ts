import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/stats/charts': () => import('./page/ChartsPage.vue'),
  },
} satisfies Area
