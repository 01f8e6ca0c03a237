import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/events': () => import('./page/EventsPage.vue'),
  },
} satisfies Area
