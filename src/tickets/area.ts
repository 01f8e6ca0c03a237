import type { Area } from '@/areas'

export default {
<<<<<<< HEAD
  pages: {
    '/gym/tickets': () => import('./TicketsPage.vue'),
=======
  pages: {},
  places: {
    'client:rewards': () => import('./ClientTicketRewards.vue'),
    'client:tickets': () => import('./TicketsCard.vue'),
>>>>>>> 307c045 (Show what a client holds, and charge, correct, pause, hand over and delete it from there)
  },
} satisfies Area
