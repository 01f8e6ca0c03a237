import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/stats/sales': () => import('./sales/SalesPage.vue'),
    '/gym/warehouse/cash-register': () => import('./cash-register/CashRegisterPage.vue'),
    '/gym/warehouse/opened-receipts': () => import('./open-accounts/OpenedReceiptsPage.vue'),
    '/print': () => import('./receipts/PrintPage.vue'),
    '/print/qr-code': () => import('./receipts/QrCodePage.vue'),
    '/print/wordline': () => import('./receipts/TerminalPrintPage.vue'),
  },
  dialogs: {
    GlobalProductsDialog: () => import('./sale-dialog/GlobalProductsDialog.vue'),
    DotypayPaymentStatus: () => import('./terminals/DotypayPaymentStatus.vue'),
    DotyposDotypayPaymentFinishedPrintApproval: () =>
      import('./terminals/DotyposDotypayPaymentFinishedPrintApproval.vue'),
    WordlinePaymentStatus: () => import('./terminals/WordlinePaymentStatus.vue'),
    WordlinePrintDialog: () => import('./terminals/WordlinePrintDialog.vue'),
    ReceiptPrintDialog: () => import('./receipts/ReceiptPrintDialog.vue'),
    SerialApiWrapper: () => import('./cash-drawer/SerialApiWrapper.vue'),
  },
  places: {
    'footer:card-terminal': () => import('./terminals/DotypayNavigationStatus.vue'),
    'client:sale': () => import('./sale-dialog/ClientGlobalProductsButton.vue'),
    'dashboard:open-receipts': () => import('./open-accounts/OpenedReceiptsWrapper.vue'),
  },
} satisfies Area
