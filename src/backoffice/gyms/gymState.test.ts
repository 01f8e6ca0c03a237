/*
 * Checks what the list of gyms derives from a record: the cards left and their warning, the
 * colours of the setup icons and the text for a search.
 */
import { expect, test } from 'vitest'
import type { AdminGym } from '@/store/admin/gyms'
import { cardsLeft, cardsWarning, searchedIn, setupOf } from './gymState'

/**
 * `setupOf` reads the length of `default_attachments`, so every gym here needs at least an empty
 * list.
 */
const gymWith = (fields: object) => ({ default_attachments: [], ...fields }) as unknown as AdminGym

// Both limits are exclusive: 20 left is still a warning and 40 left is none. Without delivered
// cards there is nothing to subtract from, so neither a number nor a warning comes out.
test.each([
  [100, 81, 19, 'error'],
  [100, 80, 20, 'warning'],
  [100, 61, 39, 'warning'],
  [100, 60, 40, undefined],
  [0, 12, undefined, undefined],
  [null, 0, undefined, undefined],
])('of %s cards %s are given out: %s are left', (cards_available, clients_with_cards_count, left, warning) => {
  const gym = gymWith({ cards_available, clients_with_cards_count })
  expect(cardsLeft(gym)).toBe(left)
  expect(cardsWarning(gym)).toBe(warning)
})

// Coordinates count only as a pair, and the texts "false" and "0" mean off.
test.each([
  ['mdi-crown-outline', { franchise_id: 4 }, 'success'],
  ['mdi-map-marker-distance', { lat: '48.7', lng: null }, undefined],
  ['mdi-map-marker-distance', { lat: '48.7', lng: '21.2' }, 'success'],
  ['mdi-map-marker', { google_place_ids: [] }, 'warning'],
  ['mdi-contactless-payment', { enable_stripe_payments: 1, finished_stripe_onboarding: 'false' }, 'warning'],
  ['mdi-contactless-payment', { enable_stripe_payments: 'true', finished_stripe_onboarding: 1 }, 'success'],
  ['mdi-contactless-payment', { enable_stripe_payments: '0', finished_stripe_onboarding: 1 }, undefined],
])('the icon %s of a gym with %j has the colour %s', (icon, fields, color) => {
  expect(setupOf(gymWith(fields)).find((sign) => sign.icon === icon)?.color).toBe(color)
})

test('a search looks through the texts and numbers of the gym itself', () => {
  // The flag, the nested company and the list of attachments are left out.
  const text = searchedIn(gymWith({ name: 'Iron Vole', clients_count: 120, public: true, company: { tax_id: 'SK9' } }))
  expect(text).toBe('Iron Vole\n120')
})
