import { formatMoney } from '@/core/formats'
import { methodText } from '@/core/saleTexts'
import { checkShown } from '@/core/shown'
import { isRefusal } from '@/platform/http'
import { t } from '@/platform/texts'
import type { Order } from '@/store/orders'
import { useReceipts } from '@/store/receipts'
import { isPaidByCard } from './terminals/awaited'

const cardText = ({ dotypay_payment, wordline_payment }: Order) =>
  t((dotypay_payment ?? wordline_payment)?.status === 'paid' ? 'payment_successful' : 'payment_in_progress')

const wordsOf = (order: Order, isForDocument: boolean) => [
  formatMoney(order.total_price_discounted),
  methodText(order.payment_method),
  ...(!isForDocument && isPaidByCard(order) ? [cardText(order)] : []),
  ...(order.no_sale_evidence ? [t('no_sale_evidence')] : []),
  ...(order.online_payment_documents ?? []).map(({ number }) => number),
]

/**
 * Stops a press that charges, deletes or documents a closed sale when a colleague has paid it in another way meanwhile,
 * hidden it or shown it again, or made an invoice of it. A document stays the same when the card that is being asked for
 * pays meanwhile.
 */
export async function checkOrder(shown: Order, { isForDocument = false } = {}) {
  let order: Order | undefined = shown
  await checkShown(
    () => order && wordsOf(order, isForDocument),
    async () => {
      const answer = await useReceipts()
        .getOrderSaleReceipt([shown.id, 'order'])
        .catch((error: unknown) => {
          if (!isRefusal(error)) throw error
        })
      // The record is meant for printing, and may come without its invoices.
      order = answer ? ({ ...shown, ...answer.data.data } as Order) : undefined
    },
  )
}
