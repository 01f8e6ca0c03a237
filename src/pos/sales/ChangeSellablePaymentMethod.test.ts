/*
 * Mounts the payment method menu against a faked service and checks which requests a choice sends
 * and what the select shows afterwards. Each test opens the menu by its button, emits the choice
 * on the Vuetify select, waits for the pending promises and then reads the recorded calls. The
 * order of those calls matters: the sale is loaded again before its method is written.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { VSelect } from 'vuetify/components'
import { bus } from '@/platform/bus'
import { useDotypay } from '@/store/dotypay'
import type { Order } from '@/store/orders'
import { fakeService } from '../../../tests/fakeService'
import ChangeSellablePaymentMethod from './ChangeSellablePaymentMethod.vue'

const SALE = 'POST api/v2/manager/receipts/order/sale'
const METHOD = 'PUT api/v2/owner/orders/5/payment-method'

it.each([
  ['card_payment', 5, true],
  ['card_payment', -5, false],
  ['bank_transfer', -5, true],
])('records that a sale was paid by %s, whose total is %i: %s', async (method, total_price_discounted, can) => {
  // Of the two methods tried, only the card is listed here. That separates the rows with -5: the
  // card sends nothing, the bank transfer goes through.
  useDotypay().dotypayConnect = { payment_methods: ['card_payment'] }
  const item = { id: 5, payment_method: 'cash', total_price_discounted } as Order
  const sent = fakeService({ [SALE]: { data: { data: item } }, [METHOD]: {} })
  const menu = mount(ChangeSellablePaymentMethod, { props: { item }, attachTo: document.body })
  await menu.get('button').trigger('click')
  const select = menu.getComponent(VSelect)
  select.vm.$emit('update:modelValue', method)
  await flushPromises()
  expect(sent.map(({ call }) => call)).toEqual(can ? [SALE, METHOD] : [])
  // A refused choice must not stay in the select, which would then show a method that was never
  // recorded.
  expect(select.props('modelValue')).toBe(can ? method : 'cash')
})

it.each([
  ['paid', 'Payment successful'],
  ['created', 'Payment in progress'],
])('takes no cash, and says why, when a colleague has sent the declined card again: %s', async (status, reason) => {
  const payment = { id: 3, status: 'failed', created_at: new Date().toISOString() }
  const item = { id: 5, payment_method: 'card_payment', total_price_discounted: 5, dotypay_payment: payment } as Order
  // Only this answer has the new status, while the menu was mounted with 'failed'. The refusal can
  // therefore only come from the sale as loaded again.
  const sent = fakeService({ [SALE]: { data: { data: { ...item, dotypay_payment: { ...payment, status } } } } })
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const menu = mount(ChangeSellablePaymentMethod, { props: { item }, attachTo: document.body })
  await menu.get('button').trigger('click')
  menu.getComponent(VSelect).vm.$emit('update:modelValue', 'cash')
  await flushPromises()
  expect(sent.map(({ call }) => call)).toEqual([SALE])
  expect(told).toHaveBeenCalledWith([[expect.stringMatching(`: ${reason}$`)]])
})
