import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/reservations': () => import('./page/ReservationsPage.vue'),
  },
} satisfies Area
