/*
 * Sells tickets through the mounted dialog and checks what reaches the service, what the page
 * shows, and when a receipt is printed. Each test first sets up the session or gym settings it
 * needs, then mounts the dialog with a router and a fake service. Fields are found by name in the
 * document, and a sale is made by submitting the form. Because loading and selling are
 * asynchronous, steps are followed by a wait before the result is read.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { VSwitch, VTab } from 'vuetify/components'
import SellableConnectableDiscountCard from '@/clients/discounts/SellableConnectableDiscountCard.vue'
import { useSession } from '@/core/session'
import { useRoot } from '@/store'
import type { Client } from '@/store/clients'
import type { User } from '@/store/users'
import { fakeService } from '../../tests/fakeService'
import ChargeTicketDialog from './ChargeTicketDialog.vue'
import TicketsChargeSelect from './TicketsChargeSelect.vue'

/**
 * Serves both as the dialog's prop and as the service's answer, so a reload of the client brings
 * no difference.
 */
const client = { id: 5, user: { name: 'Eva' }, tickets_with_foreign: [], shared_tickets: [] } as unknown as Client
const CLIENT = 'GET api/v2/manager/clients/5'

it('sells nothing while the first day or the price is half typed: it would start at once, or cost nothing', async () => {
  const CHARGE = 'POST api/v2/manager/clients/5/tickets/custom/add'
  const sent = fakeService({ [CHARGE]: {}, [CLIENT]: { data: { client } } })
  // A function, because the list grows: it is read again after each attempt and shows only the
  // sales.
  const charges = () => sent.filter(({ call }) => call === CHARGE).map(({ body }) => body)
  useSession().setUser({ id: 1, account: { id: 10, type: 'owner', connectable: {} } } as User)
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  const dialog = mount(ChargeTicketDialog, {
    props: { modelValue: true, client },
    global: { plugins: [router] },
    attachTo: document.body,
  })
  await flushPromises()
  // The second tab is where a ticket is put together by hand, with its own name, credit and price.
  await dialog.findAllComponents(VTab)[1]!.trigger('click')
  await flushPromises()

  // Setting `value` from a script fires no event, so the `input` event is sent by hand; without it
  // the dialog would not learn of the text.
  const type = async (name: string, text: string) => {
    const field = document.querySelector<HTMLInputElement>(`input[name=${name}]`)!
    field.focus()
    field.value = text
    field.dispatchEvent(new Event('input'))
    await flushPromises()
  }
  // Stands for Enter in a field, which submits a form. The event is cancelable, so that the dialog
  // can prevent the browser's own submit.
  const pressEnter = async () => {
    document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
    await flushPromises()
  }
  await type('name', 'Summer')
  await type('credit', '30')
  dialog.findAllComponents(VSwitch).at(-1)!.vm.$emit('update:modelValue', true)
  await flushPromises()
  // Half of a year, but '1.7.20' could also be read as a day in 2020, and a ticket with a first
  // day in the past would start at once.
  await type('activates_at', '1.7.20')
  await pressEnter()
  expect(charges()).toEqual([])

  await type('activates_at', '1.7.2099')
  // Ends in the letter o instead of a zero. Read loosely it would be 12,5, and as a failed number
  // it could become no price at all.
  await type('price', '12,5o')
  // Visits the tabs in turn and ends on the last one. The error of the price has to outlive its
  // field being hidden and shown again.
  for (const tab of dialog.findAllComponents(VTab)) {
    await tab.trigger('click')
    await flushPromises()
  }
  await pressEnter()
  expect(charges(), 'without a price after a look at the other tab').toEqual([])

  await type('price', '12,5')
  await pressEnter()
  // Matching an array also checks its length, so there was exactly one sale in spite of the three
  // attempts. The price goes out as the number 12.5 and the day in the order year, month, day.
  expect(charges()).toMatchObject([{ name: 'Summer', price: 12.5, activates_at: '2099-07-01' }])
})

it('says that the discounts could not be loaded, and asks before a typed discount is lost', async () => {
  useRoot().gymSettings = { warehouse: 1 }
  const discounts = { client_discounts: [], global_discounts: [{ discount_percent: 20 }] }
  // The discounts fail on the first request and arrive on the next, so the same dialog shows both
  // the warning and the recovery.
  fakeService({
    'GET api/v2/manager/tickets/sidebar': {
      data: { tickets: [{ id: 7, name: 'Monthly', type: 'period', price: 40 }] },
    },
    'GET api/v2/manager/clients/5/discounts/ticket': vi
      .fn()
      .mockReturnValueOnce({ status: 404 })
      .mockReturnValue({ data: discounts }),
  })
  mount(ChargeTicketDialog, {
    props: { modelValue: true, client, ticketId: 7 },
    global: {
      plugins: [createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })],
    },
    attachTo: document.body,
  })
  await flushPromises()
  const discount = document.querySelector<HTMLInputElement>('input[name=discount_percent]')!
  const warning = document.querySelector('.v-alert')!
  // Without an answer the discount stays at 0, and the alert is what tells staff that this may not
  // be the client's real discount.
  expect(discount.value).toBe('0')
  expect(warning.textContent).toContain('Discounts')
  // The button in the alert loads the discounts again; the global 20 percent then fills the field
  // and the alert goes.
  warning.querySelector('button')!.click()
  await flushPromises()
  expect(discount.value).toBe('20')
  expect(document.querySelector('.v-alert')).toBeNull()

  // `dispatchEvent` returns false when a listener has prevented a cancelable event, which is how a
  // page asks before it is left. The negation makes that true.
  const asksBeforeItGoes = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }))
  // A discount that the service filled in is not typed work, so leaving asks nothing yet.
  expect(asksBeforeItGoes()).toBe(false)
  discount.value = '30'
  discount.dispatchEvent(new Event('input'))
  await flushPromises()
  expect(asksBeforeItGoes()).toBe(true)
})

it('begins with the discount that was just given on the same page', async () => {
  useRoot().gymSettings = { warehouse: 1 }
  // The fake service's memory: saving a global discount writes it, and later requests for the
  // discounts read it.
  let discount_percent = 0
  const ALL = 'PUT api/v2/manager/sellable-connectable-discounts/global'
  // Built anew for each request; a fixed object would keep answering 0 after the change.
  const discounts = () => ({ data: { client_discounts: [], global_discounts: [{ discount_percent }] } })
  const list = { data: { discounts: [], global_discounts: [] } }
  fakeService({
    'GET api/v2/manager/tickets/sidebar': {
      data: { tickets: [{ id: 7, name: 'Monthly', type: 'period', price: 40 }] },
    },
    'GET api/v2/manager/clients/5/discounts/ticket': discounts,
    'GET api/v2/manager/sellable-connectable-discounts/index/client/5': list,
    [ALL]: ({ body }) => {
      discount_percent = (body as { discount_percent: number }).discount_percent
      return {}
    },
  })
  const global = {
    plugins: [createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })],
  }
  // Mounted without `modelValue`, so it is on the page but closed while the discount is given
  // elsewhere.
  const dialog = mount(ChargeTicketDialog, {
    props: { client, ticketId: 7 },
    global,
  })
  const card = mount(SellableConnectableDiscountCard, { props: { connectableId: 5 }, global })
  await flushPromises()
  await card.get('form input').setValue('20')
  await card.get('form').trigger('submit')
  await flushPromises()
  // Opened only now. A discount of 0 kept from before the card was saved would show here instead
  // of 20.
  await dialog.setProps({ modelValue: true })
  await flushPromises()
  expect(document.querySelector<HTMLInputElement>('input[name=discount_percent]')!.value).toBe('20')
})

it('offers no cash where the gym takes none, also after a membership in instalments', async () => {
  // The setting is a JSON list inside a string, and cash is not in it.
  useRoot().gymSettings = { default_payment_methods: '["card_payment","voucher"]' }
  const ADD = 'POST api/v2/manager/clients/5/tickets/add'
  const tickets = [
    { id: 7, name: 'Monthly', type: 'period', price: 40 },
    { id: 8, name: 'Annual', type: 'period', price: 349, ticket_membership_id: 1, charge_modifier_months: 12 },
  ]
  const sent = fakeService({
    'GET api/v2/manager/tickets/sidebar': { data: { tickets } },
    [ADD]: {},
    [CLIENT]: { data: { client } },
  })
  const dialog = mount(ChargeTicketDialog, {
    props: { modelValue: true, client },
    global: {
      plugins: [createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })],
    },
    attachTo: document.body,
  })
  await flushPromises()
  // The order matters: the membership in instalments is chosen first, and whatever that did to the
  // payment method must not stay behind when the plain ticket 7 replaces it.
  for (const id of [8, 7]) {
    dialog.findComponent(TicketsChargeSelect).vm.$emit('update:ticket', id)
    await flushPromises()
  }
  expect(document.querySelector('.v-dialog')!.textContent).toContain('Card payment')
  document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
  await flushPromises()
  // Nobody chose a payment method, so this is the one the dialog picked itself from those the gym
  // takes.
  expect(sent.find(({ call }) => call === ADD)?.body).toMatchObject({ ticket: 7, payment_method: 'card_payment' })
})

it('prints the receipt also in Safari, which opens a window only until a request is answered', async () => {
  useRoot().gymSettings = { printing: 1 }
  // Makes the browser look like Safari, which is recognised by its vendor.
  vi.spyOn(navigator, 'vendor', 'get').mockReturnValue('Apple Computer, Inc.')
  let isPressed = false
  const page = { closed: false, close: vi.fn(), document: { body: {} }, location: { replace: vi.fn() } }
  // Like a popup blocker, this gives a window only while the press still counts, and null
  // afterwards.
  vi.spyOn(window, 'open').mockImplementation(() => (isPressed ? (page as unknown as Window) : null))
  // The first sale is refused with 422 and later ones succeed, which covers both fates of the
  // opened window.
  const sell = vi.fn().mockReturnValueOnce({ status: 422 }).mockReturnValue({})
  fakeService({
    'GET api/v2/manager/tickets/sidebar': {
      data: { tickets: [{ id: 7, name: 'Monthly', type: 'period', price: 40 }] },
    },
    // The comma expression ends the press first and then gives the answer, so a window asked for
    // after the client was loaded would be refused.
    [CLIENT]: () => ((isPressed = false), { data: { client } }),
    'POST api/v2/manager/clients/5/tickets/add': sell,
  })
  mount(ChargeTicketDialog, {
    props: { modelValue: true, client, ticketId: 7 },
    global: {
      plugins: [createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })],
    },
    attachTo: document.body,
  })
  await flushPromises()
  const press = async () => {
    isPressed = true
    document.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }))
    await flushPromises()
  }
  await press()
  // The window has to be opened before it is known whether the sale succeeds, so after a refusal
  // it must be closed again or an empty one would stay.
  expect(page.close, 'the sale was refused').toHaveBeenCalledOnce()
  expect(page.location.replace).not.toHaveBeenCalled()
  await press()
  // The window opened at the press is sent to the receipt after the sale, instead of opening
  // another one too late.
  expect(page.location.replace).toHaveBeenCalledExactlyOnceWith('/print?type=client_ticket&id=5')
})
