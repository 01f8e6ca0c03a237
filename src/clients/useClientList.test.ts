/*
 * Checks three sets of pure functions without mounting anything: the list's question in the
 * address, the state of a membership, and the next direction at the door.
 */
import { expect, it } from 'vitest'
import { nextInout } from '@/core/beeps'
import { membershipState } from './identity'
import { readAddress, writeAddress } from './useClientList'

it('shows the same list for the same address', () => {
  const address = { search: 'Anna', page: '3', tickets_filter_type: 'template', tickets_filter: '4,7' }
  const list = readAddress(address)
  expect(list).toEqual({ search: 'Anna', page: 3, filterKind: 'template', filter: [4, 7] })
  expect(writeAddress(list)).toEqual(address)
  // A filter that isn't a number stays a word, while "4,7" became numbers.
  expect(readAddress({ tickets_filter: 'enters' }).filter).toEqual(['enters'])
})

// Half of the full credit already counts as low, and a start date outweighs even full credit.
it.each([
  [{ credit: 6, full_credit: 10 }, 'good'],
  [{ credit: 5, full_credit: 10 }, 'low'],
  [{ credit: '0.00', full_credit: '10.00' }, 'empty'],
  [{ credit: -5, full_credit: 10 }, 'empty'],
  [{ credit: 10, full_credit: 10, activates_at: '2026-01-01' }, 'waiting'],
])('a membership with %j is %s', (ticket, state) => {
  expect(membershipState({ activates_at: null, ...ticket })).toBe(state)
})

it('offers the way out to whoever is in', () => {
  expect([nextInout([]), nextInout([{ inout: 'in', created_at: '' }])]).toEqual(['in', 'out'])
})
