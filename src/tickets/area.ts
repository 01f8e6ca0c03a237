import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/tickets': () => import('./TicketsPage.vue'),
  },
} satisfies Area
