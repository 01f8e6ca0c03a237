/*
 * Sells tickets against a fake service and compares what is sent, what the form holds afterwards
 * and whether the sale went through. `start` sets up a sale whose templates and discounts a test
 * can exchange, as a reload would. The form follows such changes through watchers, so tests wait
 * for `nextTick` before they look at the values or save. Before each test an owner is signed in
 * and one card terminal is put into the store. The last test does the same for tickets described
 * by hand.
 */
import { effectScope, nextTick, shallowRef } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { fakeService } from '@/../tests/fakeService'
import { Refusal } from '@/core/failures'
import { useSession } from '@/core/session'
import { checkShown } from '@/core/shown'
import { useDotypay } from '@/store/dotypay'
import { bus } from '@/platform/bus'
import type { TicketTemplate } from '@/store/tickets'
import type { AccountType, User } from '@/store/users'
import { newChargeChoices } from './charge'
import { useCustomSale } from './useCustomSale'
import { useTemplateSale } from './useTemplateSale'

const template = (id: number, more: Partial<TicketTemplate> = {}) =>
  ({ id, price: '39.00', ticket_membership_id: null, charge_modifier_months: null, ...more }) as TicketTemplate
const ADD = 'POST api/v2/manager/clients/5/tickets/add'
const CHARGE = 'POST api/v2/manager/clients/5/tickets/50/charge'

/**
 * The account type matters for the price: an owner's is sent, a manager's is null here.
 */
const signIn = (type: AccountType) => useSession().setUser({ id: 1, account: { id: 1, type } } as User)
/**
 * `more` comes last, so a test can replace any option. The effect scope lets the watchers run
 * without a component. Templates and discounts are shallow refs: assign a whole new value, since a
 * change inside the old one would go unnoticed.
 */
function start(more: Partial<Parameters<typeof useTemplateSale>[0]> = {}) {
  // Just the second template has a foreign id, which decides what `charge_print` becomes when a
  // sale prints.
  const templates = shallowRef([template(2), template(3, { price: '25.50', dotypos_foreign_id: '77' })])
  const discounts = shallowRef<Record<number, number>>({})
  const choices = newChargeChoices()
  const sale = effectScope().run(() =>
    useTemplateSale({
      ...{ clientId: 5, templateId: 2, choices },
      templates: () => templates.value,
      discountOf: (id) => discounts.value[id] ?? 0,
      check: (price) => checkShown(price),
      ...more,
    }),
  )!
  return { sale, choices, templates, discounts, values: sale.form.values }
}

beforeEach(() => {
  signIn('owner')
  const terminals = [{ id: 9, poi_id: 'Reception', default_terminal: true }]
  Object.assign(useDotypay(), { terminals, dotypayConnect: { payment_methods: ['card_payment'] } })
})

/**
 * What an untouched sale of template 2 sends. The terminal goes along even with cash; it is left
 * out when the total is 0, the ticket is empty or a sale evidence is chosen.
 */
const sold = {
  ...{ ticket: 2, activates_at: null, charge_print: false, payment_method: 'cash', dotypay_terminal_id: 9 },
  ...{ price: '39.00', discount_percent: 0, sale_evidence_type: null, charge_modifier_months: null },
}
// The boolean is what `save` gets for printing. With it, template 3 sends its foreign id '77' and
// template 2, which has none, sends null; without it, false is sent. A discount of 100 makes the
// total 0, so no terminal is named.
it.each<[string, (sale: ReturnType<typeof start>) => void, boolean, object]>([
  ['as it is', () => {}, false, sold],
  ['to print at the point of sale', ({ values }) => (values.ticket = 3), true, { charge_print: '77', price: '25.50' }],
  ['to print here', () => {}, true, { charge_print: null }],
  ['for another price', ({ values }) => (values.price = 12.5), false, { price: 12.5 }],
  ['for nothing', ({ values }) => (values.discount_percent = 100), false, { dotypay_terminal_id: null }],
  [
    'hidden, by card',
    ({ choices }) => Object.assign(choices, { paymentMethod: 'card_payment', saleEvidence: 'no_sale_evidence' }),
    false,
    { payment_method: 'card_payment', sale_evidence_type: 'no_sale_evidence', dotypay_terminal_id: null },
  ],
  [
    'empty',
    ({ values }) => (values.charge_empty_ticket = 1),
    false,
    { charge_empty_ticket: 1, dotypay_terminal_id: null },
  ],
])('sells a ticket %s', async (_, choose, prints, body) => {
  const sent = fakeService({ [ADD]: {} })
  const started = start()
  choose(started)
  // The price follows a newly chosen ticket in a watcher. Saving at once would send ticket 3 with
  // the 39.00 of ticket 2.
  await nextTick()
  expect(await started.sale.save(prints)).toBe(true)
  expect(sent[0]!.body).toMatchObject(body)
})

// Compared as a whole: a repeated charge has no `charge_empty_ticket`, and the manager's discount
// is still sent although the price is not.
it('charges a ticket again, and sends no price of staff who may not change it', async () => {
  signIn('manager')
  const sent = fakeService({ [CHARGE]: {} })
  await start({ chargedId: 50 }).sale.save(false)
  expect(sent[0]!.body).toEqual({ ...sold, price: null })
})

it('sells nothing at an outdated price: staff see the new one first, and confirm it', async () => {
  const sent = fakeService({ [ADD]: {} })
  // Replaces 39.00 by 45.00. The form still holds the former price, so nobody has typed one and
  // the new price moves in. The second save loads 45.00 again, finds it unchanged and goes
  // through.
  const load = async () => void (templates.value = [template(2, { price: '45.00' })])
  const { sale, templates, values } = start({ check: (price) => checkShown(price, load) })
  expect(await sale.save(false)).toBe(false)
  expect([sent, values.price]).toEqual([[], '45.00'])
  expect(await sale.save(false)).toBe(true)
  expect(sent[0]!.body).toMatchObject({ price: '45.00' })
})

// A hidden sale compares no price, so its list is empty before the check. A vanished template must
// therefore give a text of its own; with an empty list again, nothing would seem to have changed
// and the ticket would be sold.
it.each([null, 'no_sale_evidence'] as const)(
  'sells no ticket that a colleague has hidden (%s)',
  async (saleEvidence) => {
    const sent = fakeService({ [ADD]: {} })
    const told = vi.fn()
    bus.on('notifyActionError', told)
    const { sale, templates, choices } = start({
      check: (price) => checkShown(price, async () => (templates.value = [])),
    })
    Object.assign(choices, { saleEvidence })
    expect(await sale.save(false)).toBe(false)
    expect(sent).toEqual([])
    expect(told.mock.lastCall![0][0][0]).toMatch(/: No membership$/)
  },
)

// In the second row the rejected check ends the sale before the terminals are waited for, so their
// failure plays no part. Both times `save` answers false instead of throwing.
it.each([
  ['by card while no terminal can be reached', 'card_payment', async () => {}],
  ['at a price that can’t be checked', 'cash', () => Promise.reject(new Refusal('Busy'))],
])('sells nothing %s', async (_, paymentMethod, check) => {
  const sent = fakeService({ [ADD]: {} })
  const { sale, choices } = start({ check })
  Object.assign(choices, { paymentMethod })
  useDotypay().haveTerminalsFailed = true
  expect(await sale.save(false)).toBe(false)
  expect(sent).toEqual([])
})

it('keeps what is typed through a reload, and takes over the price and discount of another template', async () => {
  const { values, templates, discounts } = start({ templateId: null })
  values.ticket = 2
  await nextTick()
  // Discounts may arrive after the template is chosen. The form still holds the former 0, so 10
  // takes its place.
  discounts.value = { 2: 10, 3: 20 }
  await nextTick()
  expect(values).toMatchObject({ price: '39.00', discount_percent: 10 })

  // Both values now differ from the template's former ones, 30 from 39.00 and 15 from 10, which
  // marks them as typed. The reload to 41.00 and 5 leaves them alone.
  Object.assign(values, { price: 30, discount_percent: 15 })
  templates.value = [template(2, { price: '41.00' }), template(3)]
  discounts.value = { 2: 5 }
  await nextTick()
  expect(values).toMatchObject({ ticket: 2, price: 30, discount_percent: 15 })

  // Another template overrides even typed values. It has no entry among the discounts any more,
  // hence 0.
  values.ticket = 3
  await nextTick()
  expect(values).toMatchObject({ price: '39.00', discount_percent: 0 })
})

it('records and pays instalments in one way only', async () => {
  const instalments = template(4, { ticket_membership_id: 1, charge_modifier_months: 12 })
  const { values, choices, sale } = start({ templates: () => [template(2), instalments] })
  // Set before the ticket is chosen, so that there is something for the membership to overwrite.
  Object.assign(choices, { paymentMethod: 'card_payment', saleEvidence: 'add_to_receipt' })
  values.ticket = 4
  await nextTick()
  expect(choices).toMatchObject({ paymentMethod: 'cash', saleEvidence: null })
  expect([values.charge_modifier_months, sale.ways]).toEqual([12, ['charge']])
})

// Days and a start date are filled in for every row, so an empty text or null in the body comes
// from the type or the switches. A row without a type keeps the form's default, a period, which
// sends null for the days.
it.each([
  ['a period', { type: 'period' }, { expiration_days: null, activates_at: '' }],
  ['entries with all switches off', { type: 'enters' }, { expiration_days: '', activates_at: '' }],
  [
    'entries that end',
    { type: 'enters', expires: true, startsLater: true },
    { expiration_days: 30, activates_at: '2030-01-01' },
  ],
  ['a sale that stood on the account', { saleEvidence: 'add_to_receipt' }, { sale_evidence_type: null }],
] as const)('describes a ticket by hand: %s', async (_, { type, ...chosen }: Record<string, unknown>, body) => {
  const sent = fakeService({ 'POST api/v2/manager/clients/5/tickets/custom/add': {} })
  // The type belongs to the form and is set there below; the rest of a row are choices of the
  // sale.
  const choices = Object.assign(newChargeChoices(), chosen)
  const form = effectScope().run(() => useCustomSale(5, undefined, choices, async () => {}))!
  Object.assign(form.values, { name: 'Trial', credit: 3, expiration_days: 30, activates_at: '2030-01-01' })
  Object.assign(form.values, type ? { type } : {})
  await form.save()
  expect(sent[0]!.body).toMatchObject({ name: 'Trial', credit: 3, price: '', locker_group: '', ...body })
})
