import type { Area } from '@/areas'

declare module '@/platform/bus' {
  interface Events {
    /** Loads again what can be booked, with the texts of its e-mails. */
    reloadReservables: void
  }
}

export default {
  pages: {
    '/gym/reservations': () => import('./page/ReservationsPage.vue'),
  },
} satisfies Area
