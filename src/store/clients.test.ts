/*
 * Checks the requests that client, membership and attachment actions send, and how the category
 * store behaves when the gym changes. Two tables cover addresses and bodies separately through
 * requestOf. The last test uses fakeService instead, because it has to hold an answer back until
 * another gym is open.
 */
import { expect, it } from 'vitest'
import { fakeService, requestOf } from '../../tests/fakeService'
import { useRoot } from '.'
import { useAttachments } from './attachments'
import { useCategories } from './categories'
import { useClients } from './clients'
import type { Gym } from './gyms'

const CLIENT = 'api/v2/manager/clients'
/**
 * No sorting is sent as empty values: both the null column and the false direction leave nothing
 * after the equals sign.
 */
const all = 'page=1&sort_by=&sort_desc=&items_per_page=10&search='
/**
 * The "&" of the searched name must arrive as %26, or it would end the search parameter early.
 */
const named = 'page=2&sort_by=users.name&sort_desc=true&items_per_page=30&search=Kr%C3%A1%C4%BE%20%26%20syn'

it.each([
  [
    'every client',
    () => useClients().getClients([1, null, false, 10, '', 'type', [], []]),
    `POST ${CLIENT}/filter?${all}`,
  ],
  [
    'clients by name',
    () => useClients().getClients([2, 'users.name', true, 30, 'Kráľ & syn', 'template', [4], []]),
    `POST ${CLIENT}/filter?${named}`,
  ],
  ['a text', () => useClients().search(['a b']), `GET ${CLIENT}/search?&query=a%20b`],
  [
    'a benefit card',
    () => useClients().search(['7', 'up_balansea_identifier']),
    `GET ${CLIENT}/search?&query=7&filter=up_balansea_identifier`,
  ],
  ['a card to remove', () => useClients().deleteCard([5, false]), `DELETE ${CLIENT}/5/card/`],
  ['a number to free', () => useClients().deleteCard([5, true]), `DELETE ${CLIENT}/5/card/number`],
])('asks for %s', async (_, act, call) => {
  // Just the method and address are compared, so the filter arguments missing from the address are
  // not covered here.
  expect((await requestOf(act)).call).toBe(call)
})

it.each([
  [
    'one preferred locker',
    () => useClients().updatePreferredLockers([5, 1, [7]]),
    { primary_locker: 7, secondary_locker: null },
  ],
  ['no preferred locker', () => useClients().updatePreferredLockers([5, 1, []]), { secondary_locker: null }],
  [
    'the products of a visit',
    () => useClients().updateBeepProducts([5, -1, [], 'cash']),
    { products: [], productsFromCredit: -1, paymentMethod: 'cash' },
  ],
  [
    'a new membership',
    () => useClients().addTicket([5, 2, null, 1, false, 'cash', null, '39', 10, 'add_to_receipt', 3]),
    {
      ...{ ticket: 2, activates_at: null, charge_empty_ticket: 1, charge_print: false, payment_method: 'cash' },
      ...{ dotypay_terminal_id: null, price: '39', discount_percent: 10, sale_evidence_type: 'add_to_receipt' },
      charge_modifier_months: 3,
    },
  ],
])('sends %s', async (_, act, body) => {
  // With no lockers the expected body has no primary_locker; toEqual would also accept that key
  // holding undefined.
  expect((await requestOf(act)).body).toEqual(body)
})

it('charges the ticket that the client holds from a template', async () => {
  // 2 is the template and 70 the held ticket: 70 belongs in the address, 2 in the body.
  const act = () => useClients().chargeTicket([5, 2, 70, '2026-03-01', false, 'cash', null, null, 0, null, null])
  expect(await requestOf(act)).toMatchObject({ call: `POST ${CLIENT}/5/tickets/70/charge`, body: { ticket: 2 } })
})

it('uploads every file under one name, without what is not given', async () => {
  const files = ['a.pdf', 'b.pdf'].map((name) => new File([name], name))
  const { body } = await requestOf(() => useAttachments().storeAttachments([files]))
  // Spreading the form lists all its entries, so an extra field for an argument that was not given
  // would fail the test.
  expect([...(body as FormData)]).toEqual(files.map((file) => ['attachments[]', file]))
})

it("never offers another gym's categories", async () => {
  const answers = [
    { id: 1, name: 'VIP' },
    { id: 2, name: 'Student' },
  ].map((category) => ({ data: { categories: [category] } }))
  let arrive = () => {}
  fakeService({
    'GET api/v2/manager/categories/assignable': async () => {
      const answer = answers.shift()!
      // The first request is answered at once. The second takes the last answer, then waits until
      // the test calls arrive.
      if (answers.length === 0) await new Promise<void>((resolve) => (arrive = resolve))
      return answer
    },
  })
  const root = useRoot()
  const categories = useCategories()
  root.myGym = { id: 1 } as Gym
  await categories.getAssignableCategories()
  expect(categories.assignableCategories).toHaveLength(1)

  // A new object with the same id is still the same gym, so the list must survive.
  root.myGym = { id: 1 } as Gym // fetched again
  expect(categories.assignableCategories).toHaveLength(1)
  const late = categories.getAssignableCategories()
  // Once the last answer is taken, arrive holds the real resolver. Calling it earlier would run
  // the empty placeholder, and the request would never finish.
  await expect.poll(() => answers.length).toBe(0)
  root.myGym = { id: 2 } as Gym
  expect(categories.assignableCategories).toEqual([])
  arrive()
  // The late answer must be fully handled before the last check, which would otherwise pass
  // without testing anything.
  await late
  expect(categories.assignableCategories).toEqual([])
})
