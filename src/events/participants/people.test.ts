/*
 * Checks the figures worked out for a participant: attendance, places for others and debts.
 */
import { expect, it } from 'vitest'
import type { ClientParticipant, SignIn } from '@/store/event-participants'
import { attendanceScore, extraAttendeeChoices, personOfClient } from './people'

// The limits themselves belong to the lower colour: 9 of 10 is exactly 90%, not above it, so it is
// a warning, and 8 of 10 is already an error.
it.each([
  [10, 0, 'text-success', '10 / 10'],
  [10, 1, 'text-warning', '9 / 10'],
  [10, 2, 'text-error', '8 / 10'],
  [10, 3, 'text-error', '7 / 10'],
  [0, 0, 'text-medium-emphasis', '0 / 0'],
])(
  'of %i reservations %i unattended are %s',
  (total_reservations_count, unattended_reservations_count, color, text) => {
    const signIn = { total_reservations_count, unattended_reservations_count } as SignIn
    expect(attendanceScore(signIn)).toEqual({ color, text })
  },
)

// With 10 places, 8 used and 1 brought along, 10 - 8 + 1 = 3 is the most. With 12 used the sum is
// -1, so the current 1 stays the limit.
it.each([
  [10, 10, 2, [0, 1, 2]],
  ['10', 8, 0, [0, 1, 2]],
  [10, 8, 1, [0, 1, 2, 3]],
  [10, 12, 1, [0, 1]], // the class was made smaller
])('offers places: capacity %s, %i used, %i brought along', (capacity, capacityUsed, current, choices) => {
  expect(extraAttendeeChoices({ capacity, capacityUsed }, current)).toEqual(choices)
})

// Without conversion, adding to 0 would join the texts to "010.54".
it('adds up what a client owes, though the amounts are texts', () => {
  const client = { user: {}, arrears: [{ amount: '10.5' }, { amount: '4' }] } as ClientParticipant
  expect(personOfClient(client).arrears).toBe(14.5)
})
