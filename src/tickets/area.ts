import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/clients/:id/membership-payments': () => import('./MembershipPaymentsPage.vue'),
    '/gym/tickets': () => import('./TicketsPage.vue'),
  },
  places: {
    'client:rewards': () => import('./ClientTicketRewards.vue'),
    'client:tickets': () => import('./TicketsCard.vue'),
  },
} satisfies Area
