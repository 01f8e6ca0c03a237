/*
 * Turns an order or a sale into the one shape that gets printed. `receiptOf` picks the builder by
 * type, and both builders give their lines a `unit_price`, from which `netUnitPrice` takes the VAT
 * out: 12.1 with 21 % VAT becomes 10.
 */
import { amountsOf, countOf, unitDiscount } from '@/core/sums'
import type { Order } from '@/store/orders'
import type { PrintableSale, PrintedLine, PrintedReceipt } from '@/store/receipts'
import type { Sale } from '@/store/sales'

/**
 * An empty `sold_at` counts as missing too, so the receipt then shows when the record was created.
 */
const common = ({ id, sold_at, created_at, payment_method, evided_by }: Order | Sale) => ({
  id,
  created_at: sold_at || created_at,
  payment_method,
  evided_by,
})

function linesOf({ items }: Order) {
  // The amounts are matched to the items by index below, so both lists must keep the same order.
  const amounts = amountsOf(
    items.map(({ pivot }) => ({ ...pivot, count: pivot.quantity, discount: pivot.discount_percent })),
  )
  return items.map(({ name, pivot }, index) => {
    const { price, discount_percent: discount } = pivot
    const unit_price = Number(price) - unitDiscount({ price, discount }) // not of the amount, which is rounded
    return { name, pivot: { ...pivot, price_discounted: amounts[index]!, unit_price } }
  })
}

export const receiptOfOrder = (order: Order): PrintedReceipt => ({
  ...common(order),
  client: {
    id: order.connectable_id,
    name: order.connectable?.user?.name ?? null,
    email: order.connectable?.user?.email ?? null,
  },
  items: linesOf(order),
  total_price_discounted: order.total_price_discounted,
})

/**
 * A sale is a single product, hence one line. Its unit price is derived from what was paid: 2.95
 * for 2 pieces gives 1.475.
 */
export const receiptOfSale = (sale: Sale): PrintedReceipt => ({
  ...common(sale),
  client: { id: sale.client_id, name: sale.client_name },
  items: [
    {
      name: sale.name,
      pivot: {
        quantity: sale.quantity,
        price: sale.price,
        discount_percent: sale.discount,
        vat_amount: sale.vat_amount,
        price_discounted: sale.discounted_price,
        unit_price: Number(sale.discounted_price) / countOf({ count: sale.quantity }), // cash may have been rounded
      },
    },
  ],
  total_price_discounted: sale.discounted_price,
})

/** `undefined` for a type that isn't printed. */
export function receiptOf(type: string, data: PrintableSale['data']) {
  // The casts check nothing, so `type` must truly describe `data`.
  if (type === 'order') return receiptOfOrder(data as Order)
  if (type === 'sale' || type === 'client_ticket') return receiptOfSale(data as Sale)
}

/** The price of one piece after the discount and without VAT. */
export const netUnitPrice = ({ unit_price, vat_amount }: PrintedLine) =>
  unit_price / (1 + (Number(vat_amount) || 0) / 100)
