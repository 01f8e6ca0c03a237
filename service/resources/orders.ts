import { done, refuse, takes, type Call, type Routes } from '../calls'
import { reopenInstalment } from '../instalments'
import { find, page } from '../lists'
import type { Order } from '../products'
import { byVatRate, narrow, orderRecord, sumOf } from '../sales'
import { chargeDefaultTerminal, checkMethod } from '../terminals'
import { cents, changePayment, hide, reverse, share, soldItems } from '../till'
import { newId, now } from '../time'

const FILTER = 'date_from date_to staff_id payment_methods no_sale_evidence? only_unpaid_dotypay'

const select = ({ gym, body }: Call) =>
  narrow(gym.orders, body).filter(
    ({ dotypay_payment }) => !body.only_unpaid_dotypay || (dotypay_payment && dotypay_payment.status !== 'paid'),
  )

const rowOf = ({ name, pivot, paid }: ReturnType<typeof soldItems>[number]) => ({
  name,
  unit_price: pivot.price,
  discount_percent: pivot.discount_percent,
  vat_amount: pivot.vat_amount,
  quantity: pivot.quantity,
  price_discounted: paid,
})

/** The products of some sales. All pieces that were sold at the same price share a row, with what was paid for them. */
function soldProducts(orders: Order[]) {
  const rows = new Map<string, ReturnType<typeof rowOf>>()
  for (const { quantity, price_discounted, ...product } of orders.flatMap(soldItems).map(rowOf)) {
    const key = JSON.stringify(product)
    const former = rows.get(key)
    rows.set(key, {
      ...product,
      quantity: quantity + (former?.quantity ?? 0),
      price_discounted: cents(price_discounted + (former?.price_discounted ?? 0)),
    })
  }
  const all = [...rows.values()]
  // The VAT of the single rows is rounded so that together it is exactly the VAT of all that was sold at this rate.
  return [...new Set(all.map(({ vat_amount }) => vat_amount))]
    .flatMap((rate) => {
      const sold = all.filter(({ vat_amount }) => vat_amount === rate)
      const net = share(sold.map(({ price_discounted }) => price_discounted / (1 + rate / 100)))
      return sold.map((row, index) => ({
        ...row,
        price_without_vat: net[index]!,
        vat: cents(row.price_discounted - net[index]!),
      }))
    })
    .sort((a, b) => a.name.localeCompare(b.name))
}

function generateInvoice({ gym, service, params, body }: Call) {
  const order = find(gym.orders, params.id!)
  if (order.no_sale_evidence) refuse({ order: ['A hidden sale has no documents.'] })
  const email = orderRecord(gym, order).connectable?.user.email
  if (body.send_email && !email) refuse({ email: ['The client has no e-mail.'] })
  const id = newId()
  const number = `${now().slice(0, 4)}${id}`
  order.online_payment_documents = [{ id, number, type: 'invoice' }]
  if (body.send_email) service.mails.push(`Invoice ${number} to ${email}`)
  return done(`Invoice ${number} is ready`)
}

export default {
  'POST api/v2/manager/orders': takes(`${FILTER} per_page`, (call) => {
    const { gym, body, query } = call
    const orders = select(call)
    return {
      orders: page(orders, query.get('page'), body.per_page).data.map((order) => orderRecord(gym, order)),
      total: sumOf(orders.map(({ total_price_discounted }) => total_price_discounted)),
      total_items: orders.length,
    }
  }),
  'POST api/v2/owner/orders/sales-report': takes(FILTER, (call) => {
    const orders = soldProducts(select(call))
    return { orders, total: sumOf(orders.map(({ price_discounted }) => price_discounted)) }
  }),
  'POST api/v2/owner/orders/sales-vat-report': takes(FILTER, (call) => ({
    vat_values: byVatRate(
      soldProducts(select(call)).map(({ vat_amount, price_discounted: price }) => ({ vat_amount, price })),
    ),
  })),

  'PUT api/v2/owner/orders/:id/payment-method': takes('type payment_method', (call) => {
    const { service, gym, person, params, body } = call
    const order = find(gym.orders, params.id!)
    if (body.type !== 'order') refuse({ type: ['Only orders are paid in another way.'] })
    checkMethod(gym, body.payment_method, order.total_price_discounted)
    changePayment(gym, person, order, body.payment_method)
    chargeDefaultTerminal(service, gym, order)
    return done()
  }),
  'POST api/v2/owner/orders/:id/change-no-sale-evidence': takes('no_sale_evidence', ({ gym, person, params, body }) => {
    hide(gym, person, find(gym.orders, params.id!), Boolean(body.no_sale_evidence))
    return done()
  }),
  'POST api/v2/owner/orders/:id/change-sold-at': takes('date_time', ({ gym, params, body }) => {
    if (!/^\d{4}-\d\d-\d\d \d\d:\d\d$/.test(body.date_time) || body.date_time > now())
      refuse({ date_time: ['Choose a time that has passed.'] })
    find(gym.orders, params.id!).sold_at = `${body.date_time}:00`
    return done()
  }),
  'POST api/v2/owner/orders/:id/delete': takes('reverse_stock_status', ({ gym, person, params, body }) => {
    const order = find(gym.orders, params.id!)
    if (order.dotypos_foreign_id || order.dotypay_payment?.status === 'paid')
      refuse({ order: ['This sale is settled elsewhere and can’t be deleted.'] })
    reverse(gym, person, order, Boolean(body.reverse_stock_status))
    reopenInstalment(gym, order.id)
    return done('Deleted')
  }),
  'POST api/v2/owner/orders/:id/generate-invoice': takes('send_email', generateInvoice),
  'POST api/v2/owner/orders/:id/regenerate-documents': takes('send_email', generateInvoice),
} satisfies Routes
