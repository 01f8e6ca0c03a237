import type { Area } from '@/areas'

export default {
  dialogs: {
    GlobalProductsDialog: () => import('./sale-dialog/GlobalProductsDialog.vue'),
  },
  places: {
    'client:sale': () => import('./sale-dialog/ClientGlobalProductsButton.vue'),
  },
} satisfies Area
