/*
 * Follows a membership template from the filled-in form to the request that the service gets.
 * `bodyOf` turns the form into a body, `valuesOf` arranges it by a list of keys, and a store
 * action sends it to a fake service, so the expected bodies cover all three steps together. A
 * stored template also goes through `formOf` first, which checks the way there and back. The last
 * two tests call `creditFor` and `termsOf` directly.
 */
import { expect, it } from 'vitest'
import { valuesOf } from '@/platform/http'
import { newTicketKeys, ticketKeys, useTickets, type TicketTemplate } from '@/store/tickets'
import { requestOf } from '../../tests/fakeService'
import { bodyOf, creditFor, formOf, newTemplate, termsOf, type TemplateForm } from './templateForm'

/**
 * Neither ascending nor descending, so that a body in catalogue order can be told from a sorted
 * one: choosing [2, 4] must give 4, then 2.
 */
const products = [4, 9, 2].map((id) => ({ id }))
/**
 * The type is set here because `bodyOf` takes it for granted, while a new template has none.
 * `form` is spread last, so a case can replace any of these values.
 */
const sentBy = async (form: Partial<TemplateForm>) => {
  const body = bodyOf({ ...newTemplate(), name: 'Pass', type: 'enters', credit: 10, ...form }, products)
  return (await requestOf(() => useTickets().storeTicket(valuesOf(newTicketKeys, body)))).body
}

// Each row names just the fields it is about. In the first, the code -2 wins over the text
// '-2.00', and a period sends 0 days although 30 are typed. Switches that are off leave `bodyOf`
// as 0; the null expected for `show_manual` and `one_time` arises later, on the way through the
// store.
it.each<[string, Partial<TemplateForm>, object]>([
  [
    'an automatic validity as the credit, without an end of its own',
    { type: 'period', charge_modifier: -2, credit: '-2.00', expires: true, expiration_days: 30 },
    { credit: -2, expiration_days: 0 },
  ],
  ['typed days only while they count', { expiration_days: 30 }, { expiration_days: 0 }],
  ['the days of an expiry', { expires: true, expiration_days: 30 }, { expiration_days: 30 }],
  ['nothing typed as an empty text', { price: null, credit: null }, { price: '', credit: '' }],
  [
    'what is off or not chosen',
    {},
    { trigger: null, show_manual: null, one_time: null, products_mandatory: 0, sync_dotypos: 0, locker_group_id: '' },
  ],
  ['no restrictions unless it is a credit', { restrictions: ['block_items_sale'] }, { restrictions: null }],
  ['an empty list of them', { type: 'credit' }, { restrictions: [] }],
  [
    'the products in the order of the catalogue, whatever the type',
    { products: [2, 4], automatic: [2] },
    {
      products: [
        { id: 4, automatic: false },
        { id: 2, automatic: true },
      ],
    },
  ],
  ['no recurring payment without cards', { recurring_payment: 'mandatory' }, { recurring_payment: null }],
  [
    'a recurring payment by card',
    { card_payment: 'allowed', recurring_payment: 'mandatory' },
    { recurring_payment: 'mandatory' },
  ],
])('sends %s', async (_, form, body) => {
  expect(await sentBy(form)).toMatchObject(body)
})

// Undefined rules and an empty list mean different things: nobody has chosen yet, or somebody
// chose none. A default of [] in `newTemplate` would break the first expectation.
it('leaves out the rules of a new template until somebody chooses, and then sends an empty choice too', async () => {
  expect(await sentBy({})).not.toHaveProperty('rules')
  expect(await sentBy({ rules: [] })).toMatchObject({ rules: [] })
})

it('sends an untouched template as it was read, its records by their ids', async () => {
  const template = {
    id: 3,
    name: 'Bar credit',
    type: 'credit',
    credit: '50.00',
    charge_modifier: null,
    expiration_days: 90,
    trigger: 'sauna',
    locker_group_id: null,
    price: '45.00',
    card_payment: null,
    tax: 20,
    identification: null,
    show_manual: 1,
    products_mandatory: true,
    one_time: null,
    is_hidden: 1,
    sync_dotypos: 1,
    recurring_payment: null,
    franchise_id: 7,
    rules: [{ id: 5, name: 'Mornings' }],
    categories: [{ id: 6, name: 'VIP' }],
    products: ['9' as unknown as number], // some records hold ids as texts
    products_original: [{ id: 9, automatic: 1 }],
    restrictions: '["block_items_sale"]',
  } as TicketTemplate
  // The text '9' has to become a number in `formOf`, or `bodyOf` would not find it among the
  // offered ids and would drop the product.
  const values = valuesOf(ticketKeys, bodyOf(formOf(template), products))
  const { call, body } = await requestOf(() => useTickets().updateTicket([3, ...values]))
  expect(call).toBe('PUT api/v2/owner/tickets/3')
  // Compared as a whole, because the form still carries fields such as `products_original` and
  // `franchise_id` from the template, and none of them may reach the service.
  expect(body).toEqual({
    name: 'Bar credit',
    type: 'credit',
    credit: '50.00',
    expiration_days: 90,
    trigger: 'sauna',
    locker_group_id: null,
    price: '45.00',
    card_payment: null,
    tax: 20,
    identification: null,
    show_manual: 1,
    products_mandatory: 1,
    one_time: null,
    is_hidden: 1,
    sync_dotypos: 1,
    rules: [5],
    products: [{ id: 9, automatic: true }],
    franchise: 1,
    restrictions: ['block_items_sale'],
    recurring_payment: null,
    categories: [6],
  })
})

// A stored '-4' is the code of an automatic validity and no number of days, so switching to typed
// days clears it, whereas '30.00' comes back.
it.each([
  [-3, '30.00', -3],
  [null, '30.00', '30.00'],
  [null, '-4', null],
  [null, undefined, null],
])('for the validity %s, where %s is stored, the credit is %s', (validity, stored, credit) => {
  expect(creditFor(validity, stored)).toBe(credit)
})

// A credit of 0 is still summed up; just null gives no words. The two blanks before "Never
// expires" come from its empty name, which is joined to the text with a blank.
it.each<[Partial<TemplateForm>, string]>([
  [{ type: 'period', credit: '30.00' }, 'Number of days 30'],
  [{ type: 'period', credit: -2, charge_modifier: -2 }, 'Automatic validity setting Quarterly'],
  [{ type: 'enters', credit: 10 }, 'Number of entries 10,  Never expires'],
  [{ type: 'credit', credit: 0, expires: true, expiration_days: 90 }, 'Credit 0, Expires in 90 days'],
  [{ type: 'credit' }, ''],
])('says of %o: %s', (form, words) => {
  const terms = termsOf({ ...newTemplate(), ...form })
  expect(terms.map((term) => term.join(' ')).join(', ')).toBe(words)
})
