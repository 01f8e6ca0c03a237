/*
 * Checks what is sent when a sale is deleted, hidden, invoiced or given a fiscal receipt. Only the
 * deletion goes through the mounted dialog; the other tests call the functions of
 * `useOrderChanges` themselves. Where a question is asked first, `ask` gets the order as the
 * screen knew it, and the faked service answers with what has become of it since, so the requests
 * that follow show which of the two decides.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import type { Order } from '@/store/orders'
import { fakeService } from '../../../tests/fakeService'
import OrderQuestions from './OrderQuestions.vue'
import { useOrderChanges } from './useOrderChanges'

it.each([
  ['returns the goods of a deleted sale to the stock', 0, 1],
  ['returns none of a hidden one, whose goods never left it', 1, 0],
])('%s', async (_, no_sale_evidence, reverse_stock_status) => {
  const order = { id: 7, no_sale_evidence, online_payment_documents: [{ number: '20261' }] } as Order
  const sent = fakeService({
    // What is printed needs no invoices.
    'POST api/v2/manager/receipts/order/sale': { data: { data: { id: 7, no_sale_evidence } } },
    'POST api/v2/owner/orders/7/delete': {},
  })
  const changes = useOrderChanges(async () => {})
  mount(OrderQuestions, { props: { changes, sendsEmail: false }, attachTo: document.body })
  changes.deletion.ask(order)
  await flushPromises()
  // Vuetify renders the dialog outside the mounted component, so its button is looked for in the
  // whole document. The selector takes the red button whether its text or its background is
  // coloured.
  await new DOMWrapper(document.body).get('.v-card-actions .text-error, .v-card-actions .bg-error').trigger('click')
  await flushPromises()
  // Only the last request is the deletion. Its flag is the reverse of `no_sale_evidence`: 0 gives
  // 1, and 1 gives 0.
  expect(sent.at(-1)!.body).toEqual({ reverse_stock_status })
})

it('loads the stock again once a sale was hidden: its goods are back', async () => {
  fakeService({ 'POST api/v2/owner/orders/7/change-no-sale-evidence': {} })
  const reload = vi.fn()
  bus.on('getProductsList', reload)
  // The sale starts with 0, so this call hides it.
  await useOrderChanges(async () => {}).toggleEvidence({ id: 7, no_sale_evidence: 0 } as Order)
  expect(reload).toHaveBeenCalledOnce()
})

it('makes an invoice at once though the card was still being asked for when the question opened', async () => {
  const payment = { id: 3, status: 'created', created_at: '2026-01-01 10:00:00' }
  const order = { id: 7, payment_method: 'card_payment', dotypay_payment: payment, online_payment_documents: [] }
  const INVOICE = 'POST api/v2/owner/orders/7/generate-invoice'
  const sent = fakeService({
    'POST api/v2/manager/receipts/order/sale': {
      data: { data: { ...order, dotypay_payment: { ...payment, status: 'paid' } } },
    },
    [INVOICE]: {},
  })
  const { invoicing } = useOrderChanges(async () => {})
  invoicing.ask(order as unknown as Order)
  await invoicing.confirm(false)
  expect(sent.at(-1)!.call).toBe(INVOICE)
})

it.each([
  ['issues no second fiscal receipt when a colleague has printed the first', { dotypos_foreign_id: '87' }, 1],
  [
    'issues no fiscal receipt when the card was declined meanwhile',
    { dotypay_payment: { id: 3, status: 'failed' } },
    1,
  ],
  ['issues a fiscal receipt right after the invoice', { online_payment_documents: [{ number: '20261' }] }, 2],
])('%s', async (_, meanwhile, requests) => {
  // The payment was created just now and is still open. In the third row it stays so in the answer
  // too, and the invoice is all that differs.
  const dotypay_payment = { id: 3, status: 'created', created_at: new Date().toISOString() }
  const order = { id: 7, payment_method: 'card_payment', dotypay_payment, online_payment_documents: [] }
  // What happened meanwhile is laid over the order in the answer only, so the question below is
  // still asked about the old state.
  const sent = fakeService({
    'POST api/v2/manager/receipts/order/sale': { data: { data: { ...order, ...meanwhile } } },
    'POST api/v2/manager/dotypos/print-by-sellable': {},
  })
  const { fiscalization } = useOrderChanges(async () => {})
  fiscalization.ask(order as unknown as Order)
  await fiscalization.confirm()
  // One request is the loading of the sale alone; two are that and the printing.
  expect(sent).toHaveLength(requests)
})
