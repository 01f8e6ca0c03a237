/*
 * Mounts the dialog that closes an account and drives it through its buttons, with a fake service
 * giving the answers. `open` prepares the store, the service and a listener on the bus, then hands
 * back the requests sent, the events told and whether the dialog is still open. The tests flush
 * promises so that loading can finish, press a button and compare these records. Several of them
 * rely on Save loading the account again before anything is closed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import { useDotypay } from '@/store/dotypay'
import { fakeService } from '../../../tests/fakeService'
import CloseReceiptDialog from './CloseReceiptDialog.vue'

/**
 * Water comes to 2.44 and the towel, one piece at half price, to 0.50, so the total is 2.94, or
 * 2.95 once cash is rounded.
 */
const selected = [
  { id: 1, name: 'Water', price: '1.22', count: 2, discount: 0 },
  { id: 2, name: 'Towel', price: 1, discount: 50 },
]
/**
 * The same number 7 is the receipt's id here and the client's id in the two addresses for clients,
 * because the dialog gets both through `receiptId`.
 */
const RECEIPT = 'GET api/v2/manager/receipts/7'
const CLIENT = 'GET api/v2/manager/clients/7/products/list'
const CLOSING = 'DELETE api/v2/manager/receipts/7'

function open(answers: Parameters<typeof fakeService>[0], type?: 'client', clientId?: number) {
  useRoot().gymSettings = { show_cash_return_helper: 1, cash_register_round_decimals: '5' }
  Object.assign(useRoot(), { myGym: { currency: 'EUR' } })
  const sent = fakeService(answers)
  const told: [event: string, payload: unknown][] = []
  // Listening starts before mounting, so events told while the account loads are recorded too.
  bus.on('*', (event, payload) => told.push([event, payload]))
  const props = { modelValue: true, receiptId: 7, type, clientId }
  const dialog = mount(CloseReceiptDialog, { props, attachTo: document.body })
  // Nothing writes the new value back to the prop, so the dialog counts as closed once it has
  // asked for that.
  return { dialog, sent, told, isOpen: () => !dialog.emitted('update:modelValue')?.some(([open]) => open === false) }
}
const button = (name: string) =>
  [...document.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === name)!
/**
 * `\s` also matches the no-break space in front of a currency, so expectations on this text can
 * use plain spaces.
 */
const text = () => document.querySelector('.v-dialog')!.textContent!.replace(/\s+/g, ' ')
async function press(name: string) {
  button(name).click()
  await flushPromises()
}

it('shows what is on the account and how much change to give, and opens the drawer for cash', async () => {
  const { dialog, sent, told } = open({
    [RECEIPT]: { data: { selected, payment_method: null } },
    [`${CLOSING}?type=receipt&payment_method=cash`]: { data: { messages: [['Closed']] } },
  })
  // The promises aren't flushed yet, so the account is still loading and there is nothing to pay.
  expect(button('Save').disabled).toBe(true)
  await flushPromises()
  expect(text()).toMatch(/Water: 2x 1.22 € .*Towel: 1x 1.00 € \(- 50%\).*Total: 2.95 €.*Total amount 2.95 €/)
  const paid = document.querySelector<HTMLInputElement>('.cash-panel input')!
  paid.value = '5'
  paid.dispatchEvent(new Event('input'))
  await flushPromises()
  // 5 minus the rounded 2.95, not minus 2.94.
  expect(text()).toContain('To return 2.05 €')
  await press('Save')
  // The button is still in the document after the first press, so this checks that a second one
  // sends nothing more.
  await press('Save')
  expect(sent.filter(({ call }) => call.startsWith('DELETE'))).toHaveLength(1)
  expect(told.map(([event]) => event)).toEqual([
    'openConnectedCashDrawer',
    'getSidebarInfo',
    'initItems',
    'notifyActionSuccess',
  ])
  expect(dialog.emitted('closed')).toHaveLength(1)
})

it('lets a membership pay from its credit, and prints the receipt when asked', async () => {
  const { told, isOpen } = open(
    {
      [CLIENT]: { data: { selected, productsFromCredit: 3, paymentMethod: 'cash', creditTickets: [{ id: 3 }] } },
      [`${CLOSING}?type=client&print=1&payment_method=credit_transaction`]: {},
    },
    'client',
  )
  await flushPromises()
  // The credit of ticket 3 pays, which overrules the `cash` in the answer and leaves no method to
  // choose.
  expect(document.querySelector('.v-dialog .v-select')).toBeNull()
  await press('Save and print receipt')
  expect(told.map(([event]) => event)).not.toContain('openConnectedCashDrawer')
  expect(isOpen()).toBe(false)
})

it.each([
  ['what a client has taken', 'client' as const, undefined],
  ['an open account', undefined, 8],
])('pays %s from the membership that the service names, though it has run out meanwhile', async (_, type, clientId) => {
  // Ticket 3 is to pay but is missing from this list, so its name and its credit of 0 must come
  // from the list of tickets.
  const products = { selected, productsFromCredit: 3, paymentMethod: 'cash', creditTickets: [{ id: 4 }] }
  const path = `GET api/v2/manager/clients/${clientId ?? 7}`
  const { sent } = open(
    {
      [`${path}/products/list`]: { data: products },
      [`${path}/tickets/list`]: { data: { tickets: [{ id: 3, name: 'Bar credit', credit: 0 }] } },
      [RECEIPT]: { data: { selected, payment_method: 'credit_transaction' } },
      [`${CLOSING}?type=${type ?? 'receipt'}&payment_method=credit_transaction`]: {},
    },
    type,
    clientId,
  )
  await flushPromises()
  expect(document.querySelector('.v-dialog .v-select')).toBeNull()
  // The total stays at 2.94, as only cash is rounded. The warning doesn't prevent the Save below.
  expect(text()).toMatch(/Total: 2.94 € \( ?Credit payment: Bar credit ?\).*does not have enough credit/)
  await press('Save')
  expect(sent.at(-1)!.call).toContain('payment_method=credit_transaction')
})

it.each([
  [
    'loading the account',
    { [RECEIPT]: { status: 404, data: { errors: { receipt: ['Gone'] } } } },
    // Another desk has closed it: nobody may be asked for the money again.
    [['initItems'], ['getSidebarInfo'], ['notifyActionError', { receipt: ['Gone'] }]],
    false,
  ],
  [
    'closing it',
    {
      [RECEIPT]: { data: { selected, payment_method: 'voucher' } },
      [`${CLOSING}?type=receipt&payment_method=voucher`]: { status: 422, data: { error_code: 3001 } },
    },
    [['notifyActionError', [['The cash register is closed']]]],
    true,
  ],
])('tells why %s failed, and closes only if there is nothing to pay', async (_, answers, events, stays) => {
  const { dialog, told, isOpen } = open(answers)
  await flushPromises()
  // In the first case the failed loading has already closed the dialog, so there is nothing left
  // to press.
  if (isOpen()) await press('Save')
  // Drops the undefined payloads, so an event without one is compared by its name alone.
  expect(told.map((one) => one.filter(Boolean))).toEqual(events)
  expect(isOpen()).toBe(stays)
  expect(dialog.emitted('closed')).toBeUndefined()
})

it('shows what another desk has added before it is paid, and keeps the payment method', async () => {
  const asked = vi.fn()
  // The first load finds only the water. Later loads find the towel as well, and no payment
  // method, so the voucher in the closing address must be the one kept from before.
  asked.mockReturnValueOnce({ data: { selected: selected.slice(0, 1), payment_method: 'voucher' } })
  const { sent, told, isOpen } = open({
    [RECEIPT]: asked.mockReturnValue({ data: { selected, payment_method: null } }),
    [`${CLOSING}?type=receipt&payment_method=voucher`]: {},
  })
  await flushPromises()
  await press('Save')
  // This text comes straight from the event, so its no-break space has to be spelled out.
  expect(told.at(-1)).toEqual(['notifyActionError', [[expect.stringContaining('2.94\u00a0€, Towel')]]])
  expect(text()).toContain('Total: 2.94 €')
  expect(isOpen()).toBe(true)
  // The second request is the reload made by Save. No DELETE followed, because the total had grown
  // from 2.44 to 2.94.
  expect(sent.map(({ call }) => call)).toEqual([RECEIPT, RECEIPT])
  await press('Save')
  expect(isOpen()).toBe(false)
})

it.each(['card_payment', null])('takes over how another desk has it paid, instead of by %s', async (former) => {
  const asked = vi.fn().mockReturnValueOnce({ data: { selected, payment_method: former } })
  const { sent, told } = open({ [RECEIPT]: asked.mockReturnValue({ data: { selected, payment_method: 'voucher' } }) })
  await flushPromises()
  await press('Save')
  expect(told.at(-1)).toEqual(['notifyActionError', [[expect.stringContaining('Voucher')]]])
  expect(sent.map(({ call }) => call)).toEqual([RECEIPT, RECEIPT])
})

it('closes a bill at once when the credit that was too small for it has been topped up', async () => {
  const credit = vi.fn().mockReturnValueOnce(0).mockReturnValue(50)
  const { isOpen } = open(
    {
      // A function, so that every load asks for the credit anew: 0 at first, then 50, which covers
      // 2.94. The bill itself is unchanged, so one Save is enough.
      [CLIENT]: () => ({
        data: { selected, productsFromCredit: 3, creditTickets: [{ id: 3, name: 'Bar credit', credit: credit() }] },
      }),
      [`${CLOSING}?type=client&payment_method=credit_transaction`]: {},
    },
    'client',
  )
  await flushPromises()
  expect(text()).toContain('does not have enough credit')
  await press('Save')
  expect(isOpen()).toBe(false)
})

it('closes no account that can’t be loaded anew: another desk may have added something', async () => {
  const asked = vi.fn().mockReturnValueOnce({ data: { selected, payment_method: 'voucher' } })
  const { sent, isOpen } = open({ [RECEIPT]: asked.mockReturnValue({ status: 503 }) })
  await flushPromises()
  await press('Save')
  expect(sent.map(({ call }) => call)).toEqual([RECEIPT, RECEIPT])
  expect(isOpen()).toBe(true)
})

it('shows nothing of the former account while the next one loads', async () => {
  const answer = vi.fn().mockReturnValueOnce({ data: { selected, payment_method: 'voucher' } })
  // The second load never finishes, which holds the dialog in the state under test.
  const { dialog } = open({ [RECEIPT]: answer.mockImplementation(() => new Promise(() => {})) })
  await flushPromises()
  await dialog.setProps({ modelValue: false })
  await dialog.setProps({ modelValue: true })
  expect(text()).not.toContain('Water')
  expect(button('Save').disabled).toBe(true)
})

it.each([
  ['card_payment', true],
  ['cash', false],
])('money given back by %s is refused: %s, since a card terminal can’t do it', async (payment_method, isRefused) => {
  // A negative price makes the total negative, so money goes back to the client.
  const deposit = [{ id: 3, name: 'Returned deposit', price: -5, count: 1, discount: 0 }]
  const { sent, isOpen } = open({
    [RECEIPT]: { data: { selected: deposit, payment_method } },
    [`${CLOSING}?type=receipt&payment_method=${payment_method}`]: {},
  })
  // Set after mounting but before the account has loaded, so that card payments go through a
  // terminal when the total is judged.
  useDotypay().dotypayConnect = { payment_methods: ['card_payment'] }
  await flushPromises()
  expect(text().includes('negative total cannot be closed with a card payment')).toBe(isRefused)
  await press('Save')
  expect([isOpen(), sent.some(({ call }) => call.startsWith('DELETE'))]).toEqual([isRefused, !isRefused])
})

it('doesn’t offer cash if the gym no longer takes it, although the account was to be paid in cash', async () => {
  const { sent } = open({
    [RECEIPT]: { data: { selected, payment_method: 'cash' } },
    [`${CLOSING}?type=receipt&payment_method=voucher`]: { data: { messages: [] } },
  })
  // Replaces the settings made by `open`, so it must come after that call and before the account
  // has loaded with `cash`.
  useRoot().gymSettings = { default_payment_methods: '["voucher"]' }
  await flushPromises()
  expect(text()).toContain('Voucher')
  await press('Save')
  expect(sent.at(-1)!.call).toContain('payment_method=voucher')
})
