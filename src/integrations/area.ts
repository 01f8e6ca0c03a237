import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/administration/integrations': () => import('./IntegrationsPage.vue'),
  },
} satisfies Area
