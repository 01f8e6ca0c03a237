/*
 * Bundles the actions on a closed sale, each of which works through a store and then has the lists
 * brought up to date. Printing, invoicing and removing documents name the `reloadOrdersSales`
 * event for that, while deletion and `toggleEvidence` await `load`. Where `checkOrder` is called,
 * it comes first, so that a rejection stops the action before a store is asked.
 */
import { tellChange } from '@/core/changes'
import { useConfirmation } from '@/core/confirmation'
import { bus } from '@/platform/bus'
import { useDotypos } from '@/store/dotypos'
import { useOnlinePayments, type OnlinePaymentDocument } from '@/store/online-payments'
import { useOrders, type Order } from '@/store/orders'
import { checkOrder } from '../checkOrder'

const closesOnFailure = { closesOnFailure: true }

/** Everything that can be changed about a closed sale. `load` loads the shown page of sales again. */
export function useOrderChanges(load: () => Promise<unknown>) {
  const store = useOrders()
  async function showResult() {
    // The message waits for the new list; if loading rejects, it isn't sent.
    await load()
    bus.emit('notifyActionSuccess')
  }

  return {
    fiscalization: useConfirmation(async (order: Order) => {
      await checkOrder(order, 'fiscal-receipt')
      await useDotypos().printReceiptBySellable(['order', order.id])
      bus.emit('reloadOrdersSales')
    }, closesOnFailure),

    invoicing: useConfirmation(async (order: Order, sendsEmail: boolean) => {
      await checkOrder(order, 'invoice')
      // A sale with an invoice among its documents has them regenerated; one with none, or only
      // with other documents, gets its first invoice.
      const hasInvoice = order.online_payment_documents.some(({ type }) => type === 'invoice')
      await store[hasInvoice ? 'regenerateDocuments' : 'generateOrderInvoice']([order.id, sendsEmail])
      tellChange('done', 'reloadOrdersSales')
    }, closesOnFailure),

    documentRemoval: useConfirmation(async ({ id }: OnlinePaymentDocument) => {
      await useOnlinePayments().destroyOnlinePaymentDocument([id])
      tellChange('removed', 'reloadOrdersSales')
    }, closesOnFailure),

    deletion: useConfirmation(async (order: Order, returnsStock: boolean) => {
      await checkOrder(order)
      await store.deleteOrder([order.id, returnsStock])
      // Without returned goods the stock stays as it is, so the products needn't be loaded again.
      if (returnsStock) bus.emit('getProductsList')
      await showResult()
    }, closesOnFailure),

    async toggleEvidence({ id, no_sale_evidence }: Order) {
      await store.changeNoSaleEvidence([id, no_sale_evidence])
      bus.emit('getProductsList') // only the goods of shown sales have left the stock
      await showResult()
    },
  }
}

export type OrderChanges = ReturnType<typeof useOrderChanges>
