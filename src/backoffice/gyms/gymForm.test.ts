/*
 * Checks how the two payment switches travel from a stored gym through the form and back into the
 * body of a request.
 */
import { expect, test } from 'vitest'
import type { AdminGym } from '@/store/admin/gyms'
import { gymBody, gymFields, newGym } from './gymForm'

// An untouched switch keeps its stored form, so "0" stays a text; a missing value goes out as 0.
test.each([
  [0, false, 0],
  [0, true, true],
  [1, true, 1],
  [1, false, false],
  ['0', false, '0'],
  [null, false, 0],
])('a payment switch that is stored as %j and stands at %j in the form is sent as %j', (stored, isOn, sent) => {
  const gym = { name: 'Iron Vole', enable_stripe_payments: stored } as unknown as AdminGym
  expect(gymBody({ ...gymFields(gym), enable_stripe_payments: isOn }, gym).enable_stripe_payments).toBe(sent)
})

test('a new gym starts without payments', () => {
  expect(gymBody(newGym)).toMatchObject({ enable_stripe_payments: 0, finished_stripe_onboarding: 0 })
})
