import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/tickets': () => import('./TicketsPage.vue'),
  },
  places: {
    'client:rewards': () => import('./ClientTicketRewards.vue'),
    'client:tickets': () => import('./TicketsCard.vue'),
  },
} satisfies Area
