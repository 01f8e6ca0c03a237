import type { Area } from '@/areas'

declare module '@/core/bus' {
  interface Events {
    /** What can be booked, with its texts. */
    reloadReservables: void
  }
}

export default {
  pages: {
    '/gym/reservations': () => import('./page/ReservationsPage.vue'),
  },
} satisfies Area
