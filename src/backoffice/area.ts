import type { Area } from '@/areas'
import type { AdminGym } from '@/store/admin/gyms'
import type { Franchise } from '@/store/admin/franchises'

declare module '@/core/bus' {
  interface Events {
    /** A new gym without one. */
    registerUpdateGym: [gym: AdminGym | null, franchises: Franchise[] | null]
  }
}

export default {
  pages: {
    '/administration/gyms/franchises': () => import('./franchises/FranchisesPage.vue'),
  },
} satisfies Area
