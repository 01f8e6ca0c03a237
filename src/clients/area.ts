import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/clients': () => import('./ClientsPage.vue'),
    '/gym/clients/:id': () => import('./ClientPage.vue'),
  },
  dialogs: {
    ClientDialog: () => import('./ClientDialog.vue'),
  },
} satisfies Area
