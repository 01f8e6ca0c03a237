/*
 * Checks what the stores of the back office and of payments send, and how the terminals follow the
 * chosen gym. Most cases run an action through `requestOf` and compare the method, path and body
 * of its request. The gym forms are unpacked by `fieldsOf`, and the export runs against
 * `fakeService`, because its answer matters too. The last case sends nothing and looks at the
 * state of the store.
 */
import { expect, it, vi } from 'vitest'
import { valuesOf } from '@/platform/http'
import { fakeService, requestOf } from '../../tests/fakeService'
import { useRoot } from './index'
import { gymKeys, newGymKeys, useAdminGyms, type GymBody } from './admin/gyms'
import { useAdminImprovements } from './admin/improvements'
import { useAdminMarketingEntries } from './admin/marketing_entries'
import { useDotypay } from './dotypay'
import { useDotypos } from './dotypos'
import type { Gym } from './gyms'
import { useOnlinePayments } from './online-payments'

const PAYMENTS = 'api/v2/owner/online-payments'
const ADMIN = 'api/v2/admin'

// A row holds a title, the action, the expected method with its path and, if there is one, the
// body. The action is wrapped in a function, so the store is first used while the test runs and
// not while the table is built.
it.each([
  [
    'the first charges',
    () => useOnlinePayments().getOnlinePayments([null, null]),
    `GET ${PAYMENTS}/loader?items_per_page=20`,
  ],
  [
    'the charges after one',
    () => useOnlinePayments().getOnlinePayments([1, 'ch_9', 20]),
    `GET ${PAYMENTS}/loader?next=1&stepping_charge=ch_9&items_per_page=20`,
  ],
  [
    'a page of payments',
    () => useOnlinePayments().getComgatePayments([20, 1, 'all']),
    `GET ${PAYMENTS}/comgate?per_page=20&page=1&filter=all`,
  ],
  [
    'new rules for bookings, without a company',
    () => useOnlinePayments().updateStripeRefundRules(['ticket', []]),
    'PUT api/v2/owner/settings/online-payments/refund-rules',
    { refundable: 'ticket', refund_rules: [] },
  ],
  [
    'a terminal connection by its key first',
    () => useDotypay().setDotypayConnect(['key', 'cloud', ['card_payment']]),
    'POST api/v2/owner/dotypay',
    { api_key: 'key', cloud_identifier: 'cloud', payment_methods: ['card_payment'] },
  ],
  ['a payment again', () => useDotypay().initiatePayment([4]), 'POST api/v2/manager/dotypay/payments/4'],
  [
    'the end of an onboarding without a token',
    () => useDotypos().finishOnboarding(['uuid', undefined, '77']),
    'POST api/v2/owner/dotypos/uuid/onboarding/finish',
    { cloudid: '77' },
  ],
  [
    'the partner gyms',
    () => useAdminGyms().getGyms([false, false, 'partner']),
    `GET ${ADMIN}/gyms?only_trashed=0&kavoroed=0&type=partner`,
  ],
  [
    'all leads',
    () => useAdminMarketingEntries().getMarketingEntries([]),
    `POST ${ADMIN}/marketing-entries/list`,
    { tags: [], statuses: [] },
  ],
  [
    'a public suggestion',
    () => useAdminImprovements().storeImprovement(['Vouchers', 'Sell them', 'finished', true]),
    `POST ${ADMIN}/improvements`,
    { name: 'Vouchers', text: 'Sell them', status: 'finished', public: 1 },
  ],
])('asks for %s', async (_, act, call, body?: object) => {
  // A row without a body expects undefined, so a request that sends one fails. `toEqual` ignores
  // properties that are undefined, which is why the rows needn't mention the missing token or
  // locale.
  expect(await requestOf(act)).toEqual({ call, body })
})

/**
 * Lacks `lat`, `gym_logo` and others on purpose of the cases below, and the cast lets that
 * compile. `vat_id` is null instead, so both kinds of emptiness are covered.
 */
const form = {
  ...{ name: 'Yoga Loft', slug: 'yoga-loft', address: 'Hlavná 1', company_name: 'Loft s.r.o.', vat_id: null },
  ...{ type: 'external', kavoroed: true, enable_stripe_payments: false, finished_stripe_onboarding: 0 },
  ...{ external_ratings: ['google', 'trustpilot'], google_place_ids: ['ab'], currency: 'EUR' },
} as GymBody

/**
 * `fields` is handy for single values, but an object keeps just the last of several entries with
 * one name. Lists such as `external_ratings[]` have to be read from `entries`.
 */
const fieldsOf = async (act: () => Promise<unknown>) => {
  const entries = [...((await requestOf(act)).body as FormData).entries()]
  return { entries, fields: Object.fromEntries(entries) }
}

it('writes a gym as a form, with empty texts for what is missing', async () => {
  // `valuesOf` lays the form out in the order of `gymKeys`, and the id goes in front, as
  // `updateGym` expects.
  const { entries, fields } = await fieldsOf(() => useAdminGyms().updateGym([3, ...valuesOf(gymKeys, form)]))
  expect(fields).toMatchObject({ vat_id: '', gym_logo: '', kavoroed: '1', enable_stripe_payments: 'false' })
  expect(fields).toMatchObject({ address: 'Hlavná 1', currency: 'EUR', 'google_place_ids[]': 'ab', lat: '' })
  expect(entries.filter(([key]) => key === 'external_ratings[]').map(([, value]) => value)).toEqual([
    'google',
    'trustpilot',
  ])
  // These are absent for different reasons: the franchise is empty, `email` isn't among `gymKeys`,
  // and the other two are delivery values left undefined.
  for (const key of ['franchise_id', 'email', 'tablets_count', 'invoices_link']) expect(fields).not.toHaveProperty(key)
})

it('empties the link to the invoices of a gym, and gives a new gym its e-mail address', async () => {
  // Both '' and 0 are falsy but were given, so they must be sent. A check for falsy values in
  // place of undefined would drop them and fail here.
  const body = { ...form, email: 'loft@gym.example', invoices_link: '', cards_available: 0 }
  const { fields } = await fieldsOf(() => useAdminGyms().storeGym(valuesOf(newGymKeys, body)))
  expect(fields).toMatchObject({ email: 'loft@gym.example', invoices_link: '', cards_available: '0' })
  // The form does have a place, yet `newGymKeys` doesn't list the key, so `valuesOf` never picks
  // it up.
  expect(fields).not.toHaveProperty('google_place_ids[]')
})

it('saves the chosen leads under the name that the service gives', async () => {
  // The file is saved by a click on a link. The mock keeps that click from doing anything and
  // records the link as its `this`, which is read from `contexts` below.
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  const call = `POST ${ADMIN}/marketing-entries/export`
  const headers = { 'content-disposition': 'attachment; filename="leads sk.csv"' }
  // The answer is registered under the method and path before the export runs. The requests are
  // collected in `sent`, so it is checked after the call.
  const sent = fakeService({ [call]: { data: new Blob(), headers } })
  await useAdminMarketingEntries().export(['sk', ['yoga']])
  // The filter was passed without statuses, so this also covers the empty list that `filterOf`
  // fills in.
  expect(sent).toMatchObject([{ body: { locale: 'sk', tags: ['yoga'], statuses: [] } }])
  expect((click.mock.contexts[0] as HTMLAnchorElement).download).toBe('leads sk.csv')
})

it('offers a sale without a terminal, and no terminal of another gym', () => {
  const root = useRoot()
  // The gym is chosen before the terminals are written, since they count for the gym chosen at
  // that time.
  root.myGym = { id: 1 } as Gym
  const store = useDotypay()
  store.terminals = [{ id: 5, poi_id: 'Reception', default_terminal: true }]
  store.dotypayConnect = { payment_methods: ['card_payment'] }
  // The entry with the id null comes first and stands for a sale without a terminal, so code that
  // uses these ids must allow for null.
  expect(store.terminalsWithNull.map(({ id, poi_id }) => [id, poi_id])).toEqual([
    [null, 'Do not initialize payment'],
    [5, 'Reception'],
  ])

  root.myGym = { id: 2 } as Gym
  // Nothing is awaited after the switch, so the terminals of the first gym must be gone at once,
  // with the status back at "loading".
  expect(store).toMatchObject({ terminals: [], dotypayConnect: null, dotypayStatus: 'loading' })
})
