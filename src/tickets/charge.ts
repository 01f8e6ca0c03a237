import { reactive } from 'vue'
import type { SaleEvidenceType, SellableDiscount } from '@/store/client-tickets'
import type { TicketTemplate } from '@/store/tickets'

/** What staff choose for one charge stays chosen for the next ones of the same client. */
export const newChargeChoices = () =>
  reactive({
    paymentMethod: 'cash',
    saleEvidence: null as SaleEvidenceType,
    /** A ticket without a template ends, and begins, on a certain day. */
    expires: false,
    startsLater: false,
    tax: null as number | null,
  })
export type ChargeChoices = ReturnType<typeof newChargeChoices>

/** A client's discount on a template, in percent. A discount on just this template replaces the one on all. */
export function discountOf(
  templateId: number,
  discounts: { client_discounts: SellableDiscount[]; global_discounts: Pick<SellableDiscount, 'discount_percent'>[] },
) {
  const own = discounts.client_discounts.findLast(({ sellable_id }) => sellable_id === templateId)
  return Math.trunc((own ?? discounts.global_discounts[0])?.discount_percent ?? 0)
}

/** A ticket that staff describe by hand can't be put on the client's account. */
export const customEvidence = (evidence: SaleEvidenceType) => (evidence === 'add_to_receipt' ? null : evidence)

interface Sale {
  template?: Pick<TicketTemplate, 'ticket_membership_id' | 'dotypos_foreign_id'>
  saleEvidence: SaleEvidenceType
  paymentMethod: string
  /** The ticket gets its credit only when the client pays for it by card. */
  isEmpty: boolean
  /** The card terminal that takes the payment, or null for none. Undefined: staff don't choose, the service does. */
  terminal: number | null | undefined
  /** The gym prints receipts itself. */
  prints: boolean
  /** The payment methods whose receipts are printed. An empty list stands for all. */
  printedMethods: string[]
}

/** Whether saving starts a payment by card. */
export const startsPayment = ({ isEmpty, saleEvidence, terminal, paymentMethod }: Omit<Sale, 'template'>) =>
  !isEmpty && !saleEvidence && (terminal === undefined ? paymentMethod === 'card_payment' : terminal !== null)

/** The ways to save a sale from a template. A card payment is promised only where the service starts one. */
export function waysToCharge({ template, terminal, ...sale }: Sale): ('charge' | 'print' | 'pay')[] {
  if (sale.isEmpty || sale.saleEvidence) return ['charge']
  if (terminal) return ['pay']
  const canPrint =
    template &&
    !template.ticket_membership_id &&
    (template.dotypos_foreign_id || sale.prints) &&
    (!sale.printedMethods.length || sale.printedMethods.includes(sale.paymentMethod))
  if (canPrint) return ['charge', 'print']
  return startsPayment({ terminal, ...sale }) ? ['charge', 'pay'] : ['charge']
}
