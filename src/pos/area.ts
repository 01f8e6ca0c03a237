import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/warehouse/opened-receipts': () => import('./open-accounts/OpenedReceiptsPage.vue'),
  },
  dialogs: {
    GlobalProductsDialog: () => import('./sale-dialog/GlobalProductsDialog.vue'),
  },
  places: {
    'client:sale': () => import('./sale-dialog/ClientGlobalProductsButton.vue'),
    'dashboard:open-receipts': () => import('./open-accounts/OpenedReceiptsWrapper.vue'),
  },
} satisfies Area
