/*
 * Opens the menu of a sale's card payment and checks when it lets staff start or repeat that
 * payment. The tests of the menu go through `open`, which mounts it for one sale and looks for its
 * repeat button; where a click follows, the fake service records the requests in `sent`, in their
 * order. The last test calls `lookUp` directly.
 */
import { flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { currentAlert } from '@/core/alerts'
import { useDotypay } from '@/store/dotypay'
import type { DotypayPayment, Order } from '@/store/orders'
import { fakeService } from '../../../tests/fakeService'
import { awaitCard, stopAwaiting } from './awaited'
import { lookUp } from './dotypay'
import DotypayPaymentMenu from './DotypayPaymentMenu.vue'

const PATH = 'api/v2/manager/dotypay/payments/7'
const METHOD = 'PUT api/v2/owner/orders/5/payment-method'
const SALE = 'POST api/v2/manager/receipts/order/sale'
const sale = { total_price_discounted: 12.5, id: 5, payment_method: 'card_payment' }

const aPayment = (status: string, minutesAgo: number): DotypayPayment => ({
  id: 7,
  service_id: 'KV7',
  amount: 12.5,
  status,
  created_at: dayjs().subtract(minutesAgo, 'minute').format('YYYY-MM-DD HH:mm:ss'),
  paid_at: null,
})

/**
 * Returns undefined both when there is no menu at all and when the open menu has no repeat button.
 * That button is searched in the document, because Vuetify renders menus outside the component's
 * own element.
 */
async function open(dotypayPayment: DotypayPayment | null, payment_method = 'card_payment') {
  useDotypay().dotypayConnect = { payment_methods: ['card_payment'] }
  const props = {
    item: { ...sale, payment_method } as Order,
    dotypayPayment,
    type: 'order' as const,
  }
  const menu = mount(DotypayPaymentMenu, { props, attachTo: document.body, global: { stubs: ['router-link'] } })
  if (!menu.find('button').exists()) return undefined
  await menu.get('button').trigger('click')
  await flushPromises()
  return [...document.querySelectorAll<HTMLElement>('.v-menu button')].find((one) =>
    one.textContent!.includes('Repeat'),
  )
}

// A failed payment can be repeated for about an hour: 59 minutes are in time, 61 aren't. Created
// and paid ones can't be repeated even after one minute.
it.each([
  ['failed', 59, true],
  ['failed', 61, false],
  ['created', 1, false],
  ['paid', 1, false],
])('a payment that is %s since %i minutes can be repeated: %s', async (status, minutes, can) => {
  expect(Boolean(await open(aPayment(status, minutes)))).toBe(can)
})

it('starts no payment again while a terminal waits for its card', async () => {
  awaitCard('dotypay', 7)
  expect(await open(aPayment('failed', 5))).toBeUndefined()
  expect(document.querySelector('.v-menu')!.textContent).toContain('Payment in progress')
  // Has to name the same service and id as `awaitCard`. It also keeps the waiting state from
  // reaching later tests.
  stopAwaiting('dotypay', 7)
  await flushPromises()
  expect(document.querySelector('.v-menu')!.textContent).toContain('Repeat payment')
})

it('starts no second payment of a sale before the list knows of the first', async () => {
  const sent = fakeService({ [SALE]: { data: { data: sale } }, [METHOD]: {} })
  ;(await open(null))!.click()
  await flushPromises()
  // The props still say that there is no payment, so only what was remembered since the first
  // click can hold back a second one.
  document.querySelector<HTMLElement>('button')!.click()
  await flushPromises()
  expect(document.querySelector('.v-menu')!.textContent).not.toContain('Repeat payment')
  expect(sent.map(({ call }) => call)).toEqual([SALE, METHOD])
})

it('starts the payment of a sale that has none, unless it was paid in cash', async () => {
  const sent = fakeService({ [SALE]: { data: { data: sale } }, [METHOD]: {} })
  expect(await open(null, 'cash')).toBeUndefined()
  const button = await open(null)
  button!.click()
  // The second click comes before any answer, and still only one pair of requests may result.
  button!.click()
  await flushPromises()
  expect(sent).toMatchObject([
    { call: SALE },
    { call: METHOD, body: { type: 'order', payment_method: 'card_payment' } },
  ])
})

it('doesn’t charge a card again when the payment went through after all, but records it as paid', async () => {
  const paid = { SaleToPOIResponse: { TransactionStatusResponse: { ResultCode: 0 } } }
  const sent = fakeService({
    [SALE]: { data: { data: sale } },
    [`GET ${PATH}`]: { data: { payment_info: paid } },
    [`POST ${PATH}/status`]: {},
  })
  ;(await open(aPayment('failed', 5)))!.click()
  await flushPromises()
  // After the lookup of the sale only the question about the payment and the report may follow;
  // any further request, such as a new charge, would fail here.
  expect(sent.slice(1).map(({ call, body }) => [call, body])).toEqual([
    [`GET ${PATH}`, undefined],
    [`POST ${PATH}/status`, { status: 'paid' }],
  ])
  expect(currentAlert.value!.title).toBe('Payment successful')
  currentAlert.value!.answer(true)
})

// A payment without a result may still be under way, so one that has just begun isn't reported as
// failed. `lookUp` answers false in both cases, as neither is known to be paid.
it.each([
  [5, ['failed']],
  [0, []],
])('reports a payment that has no known end and was started %i minutes ago as %j', async (age, ends) => {
  const path = 'api/v2/manager/dotypay/payments/909'
  const sent = fakeService({ [`GET ${path}`]: { data: { payment_info: null } }, [`POST ${path}/status`]: {} })
  expect(await lookUp({ ...aPayment('created', age), id: 909 })).toBe(false)
  expect(sent.slice(1).map(({ body }) => (body as { status: string }).status)).toEqual(ends)
})
