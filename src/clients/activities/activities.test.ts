/*
 * Renders single timeline entries through the switcher and compares the text a person reads, then
 * does the same for the rows of the print. The entries come from one builder, and a fake service
 * answers the calls that mark a debt as paid. The debt tests also cover what happens after the
 * click: a reload that brings the debt back, and a colleague who was faster.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import type { ActivityData, ClientActivity } from '@/store/client-activities'
import type { Gym } from '@/store/gyms'
import { fakeService } from '../../../tests/fakeService'
import ActivitySwitcher from './ActivitySwitcher.vue'
import { printedRows } from './printing'

// Product prices and debts carry no currency here, so the gym's own has to supply the euro sign.
beforeEach(() => {
  useRoot().myGym = { currency: 'EUR' } as Gym
})

/**
 * The id 1 given here returns in the paths of the resolve calls below.
 */
const entry = <Action extends keyof ActivityData>(action: Action, data: Partial<ActivityData[Action]>) =>
  ({
    id: 1,
    action,
    data,
    created_at: '2026-12-20T17:05:00',
    logged_by: null,
    logged_by_id: null,
  }) as unknown as ClientActivity

/**
 * Water makes 2 x 10 = 20. The towel has count 0 but is billed as one piece, 5 less 50 % = 2.50,
 * so the total is 22.50. One price is text and the other a number, and both must add up.
 */
const products = [
  { name: 'Water', count: 2, price: '10' },
  { name: 'Towel', count: 0, price: 5, discount: 50 },
]

const show = (activity: ClientActivity) =>
  mount(ActivitySwitcher, { props: { activities: [activity] }, global: { stubs: { RouterLink: true } } })

/** What a row tells, without its time. */
function tell(activity: ClientActivity) {
  return show(activity).get('.activity-details').text().replace(/\s+/g, ' ')
}

// The ham costs 2.5 x 1.99 = 4.975, less 10 % = 4.4775, shown as 4.48. The card "e4f0" doesn't
// start with a digit, so words replace it. The payment has no name, which leaves a dash in its
// place. "manager" comes without an id and is therefore translated as a kind of user.
test.each<[string, ClientActivity, told: string]>([
  ['credit taken', entry('ticket:change', { ticket_credit_from: 10, ticket_credit_to: '4' }), '10.00 → 4.00 (-6.00)'],
  ['credit given', entry('ticket:change', { ticket_credit_from: 4, ticket_credit_to: 10 }), '4.00 → 10.00 (+6.00)'],
  ['a card in place of another', entry('card:change', { from: '123456', to: 'e4f0' }), '123456 → New chip card number'],
  [
    'products on the way out',
    entry('pip', { pip_link: 3, products }),
    'Water: 2x 10.00 € Towel: 1x 5.00 € (-50%)Total: 22.50 €',
  ],
  [
    'a part of a piece',
    entry('products', { products: [{ name: 'Ham', count: 2.5, price: 1.99, discount: 10 }] }),
    'Ham: 2.5x 1.99 € (-10%)Total: 4.48 €',
  ],
  [
    'an online payment whose name is gone',
    entry('online_payment:create', { type: 'ticket', amount: 5, currency: 'EUR' }),
    'Membership charge - (5.00 €)',
  ],
  ['who recorded it', { ...entry('products', { products }), logged_by: 'manager' }, 'Recorded by: Manager'],
])('the timeline tells %s', (_, activity, told) => {
  expect(tell(activity)).toContain(told)
})

// Without a `pip_link` the entry is a check-in, and its products stay hidden. The pattern ends
// with `$` so that a difference after the credit would fail the test.
test('a check-in shows no bill yet, and a credit that was zero no difference', () => {
  expect(tell(entry('pip', { pip_link: null, products }))).not.toContain('Water')
  expect(tell(entry('ticket:change', { ticket_credit_from: 0, ticket_credit_to: 10 }))).toMatch(/0\.00 → 10\.00$/)
})

test('a debt that was marked as paid by mistake is owed again once that has been corrected', async () => {
  fakeService({ 'POST api/v2/manager/clients/activities/1/arrear/resolve': {} })
  // Each call builds a new object, so the second one is an unpaid entry as a reload would bring
  // it, whatever the click did to the first.
  const owed = () => entry('arrear', { arrear: 6.5, paid: false })
  const list = show(owed())
  await list.get('button').trigger('click')
  await flushPromises()
  expect(list.text()).not.toContain('Unpaid')
  await list.setProps({ activities: [owed()] })
  expect(list.text()).toContain('Unpaid')
})

test('whoever marks a debt as paid reads that a colleague has taken the money already', async () => {
  const paid = { id: 1, paid_at: '2026-12-21 08:00:00' }
  fakeService({
    'GET api/v2/manager/clients/5/arrears': { data: { arrears: [paid] } },
    'POST api/v2/manager/clients/activities/1/arrear/resolve': {},
  })
  const warned = vi.fn()
  bus.on('notifyActionWarning', warned)
  // The entry names its own client, and that id 5 is the one in the path of the arrears request.
  // The list there has debt 1 with a `paid_at`, which leads to the warning.
  const owed = { ...entry('arrear', { arrear: 6.5, paid: false }), client: { id: 5, user: null } }
  await show(owed).get('button').trigger('click')
  await flushPromises()
  expect(warned).toHaveBeenCalledWith([['This has been paid in the meantime.']])
})

test('an entry of an unknown kind keeps its row, and is left out of the print', () => {
  const unknown = entry('sauna:visit' as 'pip', {})
  // `kindOf` finds no component for this kind, so the time is the whole text of the row.
  expect(show(unknown).text()).toBe('20.12.2026 17:05')
  const moved = { ticket_name: 'Ten entries', client_name: 'Ján Kováč', ticket_credit: 4, direction: 'from' as const }
  expect(printedRows([unknown, entry('ticket:moved', moved)])).toEqual([
    {
      date: '20.12. 17:05',
      type: 'Membership was transferred (Ten entries)',
      information: 'To client Ján Kováč (Credit: 4)',
    },
  ])
})
