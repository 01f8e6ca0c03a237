/*
 * Works the dialog that changes a ticket's credit or validity as staff would, and checks the
 * requests that follow. `open` mounts it with one ticket in its props while the fake service may
 * hold a newer state of the same ticket. `press` and `field` then find buttons and inputs by their
 * visible text. The list that `open` returns grows with each request, so tests look at its last
 * entry or filter it after a press.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { expect, it, vi } from 'vitest'
import { useGymTime } from '@/core/gymTime'
import { takeOffer } from '@/core/offer'
import { bus } from '@/platform/bus'
import type { Ticket } from '@/store/client-tickets'
import type { Client } from '@/store/clients'
import { fakeService } from '../../tests/fakeService'
import ChangeTicketCreditDialog from './ChangeTicketCreditDialog.vue'

const CREDIT = 'POST api/v2/manager/clients/5/tickets/50/credit'
const CLIENT = 'GET api/v2/manager/clients/5'
const EXPIRATION = 'POST api/v2/manager/clients/5/tickets/50/expiration'
/**
 * Counted from the day of the run, so the pass is still valid whenever the tests run. Today counts
 * as a day of validity, which makes this 12 days in the dialog.
 */
const in11Days = dayjs().add(11, 'day').format('YYYY-MM-DD')
/**
 * The amounts are chosen to divide evenly: 27.00 / 4.50 leaves 6 entries of 45.00 / 4.50 = 10.
 */
const pass = {
  ...{ id: 50, name: 'Ten-entry pass', type: 'enters', base: null, expires_at: in11Days },
  ...{ credit: '27.00', full_credit: '45.00', cost: '4.50' },
} as Ticket
const client = { id: 5, user: { name: 'Eva' } } as Client

/**
 * A Vuetify dialog renders its content into the body, outside the mounted wrapper, so elements are
 * searched for in the whole document.
 */
const page = new DOMWrapper(document.body)
/**
 * The text must match exactly, and a missing button makes the test fail here. The wait lets the
 * requests started by the press be answered before the next step.
 */
const press = async (name: string) => {
  await page
    .findAll('button')
    .find((one) => one.text() === name)!
    .trigger('click')
  await flushPromises()
}
const field = (label: string) =>
  page
    .findAll('.v-input')
    .find((one) => one.text().startsWith(label))!
    .get<HTMLInputElement>('input')

const holding = (ticket: Ticket) => ({ data: { client: { tickets_with_foreign: [ticket], shared_tickets: [] } } })

/**
 * `item` is what the screen knows, `now` what the service answers when asked for the client. They
 * are the same unless a test wants somebody else's change in between.
 */
async function open(item: Ticket, now = item) {
  const sent = fakeService({ [CREDIT]: {}, [EXPIRATION]: {}, [CLIENT]: holding(now) })
  mount(ChangeTicketCreditDialog, { props: { item, client, modelValue: true }, attachTo: document.body })
  await flushPromises()
  return sent
}

it('takes a single entry from a pass unless something else is chosen', async () => {
  const sent = await open(pass)
  await press('Save')
  expect(sent.at(-1)).toMatchObject({ call: CREDIT, body: { action: 'minus', credit: '27.00', count: 1 } })
})

it('selects the chosen number at the focus, so that typing 3 over 1 gives 3 and not 13', async () => {
  await open(pass)
  const { element } = field('Number of entries')
  const replace = vi.spyOn(element, 'select')
  // Focusing a field that already has the focus fires no event, so the focus is taken away first.
  element.blur()
  element.focus()
  expect(replace).toHaveBeenCalled()
})

// Entries are multiplied by the cost of one, 4.50: 8 gives 36, and 2,5 with a decimal comma gives
// 11.25. Zero is a valid new credit and must not be taken for an empty field.
it.each([
  ['8', 36],
  ['2,5', 11.25],
  ['0', 0],
])('writes %s typed entries as money', async (typed, credit) => {
  const sent = await open(pass)
  await press('Select a new credit')
  expect(field('Number of entries').element.value).toBe('6')
  await field('Number of entries').setValue(typed)
  await press('Save')
  expect(sent.at(-1)!.body).toEqual({ action: null, credit, count: null })
})

// In each row the service holds something newer than the props. One entry was used, so 22.50 /
// 4.50 leaves 5 where the screen showed 6; in the other row the validity has been moved.
it.each([
  {
    what: 'entry that was used',
    now: { credit: '22.50' },
    fields: ['Select a new credit', 'Number of entries', '8'],
    message: /confirm again: Remaining 5$/,
    body: { action: null, credit: 36, count: null },
  },
  {
    what: 'day that another desk has added',
    now: { expires_at: '2099-12-31' },
    fields: ['Edit expiration', 'Expires in', '19'],
    message: /validity 31.12.2099$/,
    body: { expiration_days: 19 },
  },
])('undoes no $what while somebody typed, until they have seen it', async ({ now, fields, message, body }) => {
  const sent = await open(pass, { ...pass, ...now })
  // Leaves out the reading of the client, so an empty list means that nothing was changed.
  const changes = () => sent.filter(({ call }) => [CREDIT, EXPIRATION].includes(call)).map((change) => change.body)
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const [tab, label, typed] = fields
  await press(tab!)
  await field(label!).setValue(typed)
  await press('Save')
  // The first press finds the difference and only reports it. The second one, after the message,
  // sends what was typed.
  expect(changes()).toEqual([])
  expect(told.mock.lastCall![0][0][0]).toMatch(message)
  await press('Save')
  expect(changes()).toEqual([body])
})

it('moves the last day along with the days, and saves the same validity as it was', async () => {
  const sent = await open(pass)
  await press('Edit expiration')
  expect(field('Expires in').element.value).toBe('12')
  await press('Save')
  expect(sent.at(-1)).toMatchObject({ call: EXPIRATION, body: { expiration_days: 12 } })

  document.body.innerHTML = '' // the closed dialog takes no press any more
  const later = await open(pass)
  await press('Edit expiration')
  // Choosing today as the last day gives 1 and not 0, because today counts.
  await field('Last day of validity').setValue(dayjs().format('DD.MM.YYYY'))
  await press('Save')
  expect(later.at(-1)!.body).toEqual({ expiration_days: 1 })
})

// In each row it is 1 January at the gym when the day is saved, so 10 January makes 10 days. The
// device's own date can lag behind the gym's, as in the second row, and an old push must not turn
// the day back, as in the third.
it.each([
  ['midnight passes before', '2026-12-31T23:50', '2026-12-31 23:50:00', '2027-01-01T00:10'],
  ['the gym has the next day already', '2026-12-31T20:00', '2027-01-01 02:00:00', '2026-12-31T20:10'],
  [
    'the device has slept, and just got a push of last night',
    '2027-01-01T08:00',
    '2026-12-31 21:47:00',
    '2027-01-01T08:10',
  ],
])('saves the chosen last day, also when %s', async (_, opened, inGym, saved) => {
  // Only `Date` is faked. Timers keep running, as waiting for promises may depend on them.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(opened) })
  useGymTime().learn({ created_at: inGym }) // a check-in was pushed
  const sent = await open({ ...pass, expires_at: '2027-01-05' })
  await press('Edit expiration')
  await field('Last day of validity').setValue('10.01.2027')
  // Time passes between typing and saving. Days counted at the opening would give 11 in the first
  // row, from 31 December to 10 January.
  vi.setSystemTime(new Date(saved))
  await press('Save')
  expect(sent.at(-1)!.body).toEqual({ expiration_days: 10 })
})

it('does not change a last day while somebody types it', async () => {
  const sent = await open(pass)
  await press('Edit expiration')
  const day = field('Last day of validity')
  await day.setValue('')
  // Each character is added to what the field holds at that moment. If the dialog rewrote a
  // half-typed date, the remaining characters would land behind the wrong text and the count would
  // not be 30.
  for (const character of dayjs().add(29, 'day').format('DD.MM.YYYY')) await day.setValue(day.element.value + character)
  await flushPromises()
  await press('Save')
  expect(sent.at(-1)!.body).toEqual({ expiration_days: 30 })
})

it('sells items at a changed price, or for more than is left, only once somebody has seen it', async () => {
  // At 2 the water fits into the credit of 2.50; at 3, the price the service gives later, it
  // doesn't.
  const water = { id: 1, name: 'Water', name_formatted: 'Water', type: 'goods', price: 2, mandatory_products: [] }
  const offer = (price: number) => ({
    products: [{ ...water, price }],
    most_usual_products: [water],
    cash_registers: [],
  })
  // Puts the old price into the offer the page already has, so the dialog begins with 2 and learns
  // of 3 only from the service.
  takeOffer(offer(2) as unknown as Parameters<typeof takeOffer>[0])
  const SELL = `${CREDIT}/products`
  const item = { ...pass, type: 'credit', credit: '2.50' } as Ticket
  await open(item)
  // Begins a new list of requests after the opening, with answers for selling items.
  const sent = fakeService({
    [SELL]: {},
    [CLIENT]: holding(item),
    'GET api/v2/manager/products/list': { data: offer(3) },
    'GET api/v2/manager/clients/5/discounts/product': { data: {} },
  })
  await page.findAll('.v-tab')[1]!.trigger('click')
  await flushPromises()
  await page.get('.product-chip').trigger('click')
  const warning = 'The client does not have enough credit'
  expect(page.text()).not.toContain(warning)
  await press('Save')
  // Reads carry no body, so no request with a body means that nothing was sold by the first press.
  expect(sent.filter(({ body }) => body)).toEqual([])
  expect(page.text()).toContain(warning)
  await press('Save')
  expect(sent.at(-1)).toMatchObject({ call: SELL, body: { products: [{ id: 1, price: 3 }] } })
})

it('sells items only from credit that allows it', async () => {
  const tabsOf = async (more: object) => {
    // Removes the dialog opened before, whose tabs would otherwise be counted too.
    document.body.innerHTML = ''
    await open({ ...pass, ...more } as Ticket)
    return page
      .findAll('.v-tab')
      .map((tab) => tab.text())
      .join(', ')
  }
  expect(await tabsOf({ type: 'credit' })).toBe('Select a new credit, Edit by using items, Edit expiration')
  // The restriction on the ticket's base takes the tab away even though the type is credit.
  expect(await tabsOf({ type: 'credit', base: { restrictions: ['block_items_sale'] } })).not.toContain('items')
  expect(await tabsOf({ type: 'period' })).toBe('Safely edit, Select a new credit, Edit expiration')
})
