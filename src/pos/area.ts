/*
 * Declares what the point of sale adds to the app: events on the shared bus, pages by their path,
 * dialogs with the events that belong to them, and components for named places. Each component
 * stands behind an import function, so its code is fetched when that function is called, not
 * together with this module. Dialogs and events are tied by name alone, so an event has to be
 * renamed in both halves.
 */
import type { Area } from '@/areas'
import type { WordlinePayment } from '@/store/orders'
import type { PrintedReceipt } from '@/store/receipts'

declare module '@/platform/bus' {
  interface Events {
    /**
     * The type has to be given, if only as null; whatever follows it may be left out.
     */
    showGlobalProducts: [
      type: string | null,
      clientId?: number | null,
      clientName?: string | null,
      connectType?: string,
      connectId?: number | null,
      defaultProducts?: object[],
    ]
    prepareReceiptPrint: [receipt: PrintedReceipt, type: 'order' | 'sale']
    /**
     * Only these three fields are needed, so a sender doesn't have to hold a whole payment.
     */
    prepareWordlineReceiptPrint: Pick<WordlinePayment, 'id' | 'created_at' | 'print_data'>
    showCashRegisterDrawerConnect: void
    openConnectedCashDrawer: void
    showDotypayPaymentStatus: [amount: number, paymentId: number]
    /**
     * The outcome is a number here, while the Wordline pair below carries its status as text, both
     * when showing and when hiding.
     */
    hideDotypayPaymentStatus: [amount: number, paymentId: number, resultCode: number]
    showWordlinePaymentStatus: [amount: number, paymentId: number, status: string]
    hideWordlinePaymentStatus: [amount: number, paymentId: number, status: string]
    /**
     * The id comes before the amount, the other way round than in the payment events above. Both
     * are numbers, so the compiler won't notice a swap.
     */
    showDotyposPrintApprovalStatus: [paymentId: number, amount: number]
    reloadOpenReceipts: void
    /** Loads the lists of sales again. */
    reloadOrdersSales: void
    /** Loads the latest payments on card terminals again. */
    reloadLatestPayments: void
  }
}

export default {
  pages: {
    '/gym/stats/sales': () => import('./sales/SalesPage.vue'),
    '/gym/warehouse/cash-register': () => import('./cash-register/CashRegisterPage.vue'),
    '/gym/warehouse/opened-receipts': () => import('./open-accounts/OpenedReceiptsPage.vue'),
    '/print': () => import('./receipts/PrintPage.vue'),
    '/print/qr-code': () => import('./receipts/QrCodePage.vue'),
    '/print/wordline': () => import('./receipts/TerminalPrintPage.vue'),
  },
  dialogs: [
    [() => import('./sale-dialog/GlobalProductsDialog.vue'), 'showGlobalProducts'],
    [() => import('./terminals/DotypayPaymentStatus.vue'), 'showDotypayPaymentStatus', 'hideDotypayPaymentStatus'],
    [() => import('./terminals/DotyposDotypayPaymentFinishedPrintApproval.vue'), 'showDotyposPrintApprovalStatus'],
    [() => import('./terminals/WordlinePaymentStatus.vue'), 'showWordlinePaymentStatus', 'hideWordlinePaymentStatus'],
    [() => import('./terminals/WordlinePrintDialog.vue'), 'prepareWordlineReceiptPrint'],
    [() => import('./receipts/ReceiptPrintDialog.vue'), 'prepareReceiptPrint'],
    [() => import('./cash-drawer/SerialApiWrapper.vue'), 'showCashRegisterDrawerConnect'],
  ],
  places: {
    'footer:card-terminal': () => import('./terminals/DotypayNavigationStatus.vue'),
    'client:sale': () => import('./sale-dialog/ClientGlobalProductsButton.vue'),
    'dashboard:open-receipts': () => import('./open-accounts/OpenedReceiptsWrapper.vue'),
  },
} satisfies Area
