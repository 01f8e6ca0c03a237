import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/clients': () => import('./list/ClientsPage.vue'),
    '/gym/clients/:id': () => import('./page/ClientPage.vue'),
  },
  dialogs: {
    ClientDialog: () => import('./registration/ClientDialog.vue'),
  },
} satisfies Area
