import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/administration/integrations': () => import('./IntegrationsPage.vue'),
    '/gym/administration/online-payments': () => import('./payments/OnlinePaymentsPage.vue'),
    '/gym/administration/online-payments/:id': () => import('./payments/OnlinePaymentPage.vue'),
  },
} satisfies Area
