import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/warehouse/suppliers': () => import('./SuppliersPage.vue'),
  },
} satisfies Area
