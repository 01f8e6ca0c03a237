import { formatMoney } from '@/core/formats'
import { methodText } from '@/core/saleTexts'
import { checkShown } from '@/core/shown'
import { hasJustChanged, isRefusal } from '@/platform/http'
import { t } from '@/platform/texts'
import type { Order } from '@/store/orders'
import { useReceipts } from '@/store/receipts'
import { isPaidByCard } from './terminals/awaited'

const cardStatus = ({ dotypay_payment, wordline_payment }: Order) => (dotypay_payment ?? wordline_payment)?.status
const cardText = (order: Order) => t(cardStatus(order) === 'paid' ? 'payment_successful' : 'payment_in_progress')

/** What is made of a sale. */
type SaleDocument = 'invoice' | 'fiscal-receipt'

/** What one has just changed oneself is left out, but not a second document of the same kind, nor a second payment. */
const wordsOf = (order: Order, document: SaleDocument | undefined, isOwn: boolean) => [
  ...(isOwn ? [] : [formatMoney(order.total_price_discounted), methodText(order.payment_method)]),
  ...(!document && isPaidByCard(order) ? [cardText(order)] : []),
  ...(!isOwn && order.no_sale_evidence ? [t('no_sale_evidence')] : []),
  ...(document === 'fiscal-receipt' && order.dotypos_foreign_id ? [t('synchronized_in_dotypos')] : []),
  ...(((document === 'invoice' || !(document || isOwn)) && order.online_payment_documents) || []).map(
    ({ number }) => number,
  ),
]

/**
 * Stops a press that charges, deletes or documents a closed sale when a colleague has paid it in another way meanwhile,
 * hidden it or shown it again, or made the same document of it. A document stays the same when the card that is being
 * asked for pays meanwhile, but none is made unseen of a sale whose card was declined.
 */
export async function checkOrder(shown: Order, document?: SaleDocument, isOwn = hasJustChanged(`orders/${shown.id}/`)) {
  let order: Order | undefined = shown
  const isDeclined = (now: Order) => document && cardStatus(now) === 'failed' && cardStatus(shown) !== 'failed'
  await checkShown(
    () => order && [...wordsOf(order, document, isOwn), ...(isDeclined(order) ? [t('payment_failed')] : [])],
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
