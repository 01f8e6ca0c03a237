import type { Area } from '@/areas'

declare module '@/platform/bus' {
  interface Events {
    reloadMembershipPayments: void
  }
}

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
