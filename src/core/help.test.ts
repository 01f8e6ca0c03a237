/*
 * Checks which help articles a path gets, and in which language their addresses lead.
 */
import { expect, it } from 'vitest'
import { currentLanguage } from '@/platform/texts'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import { articleAddress, articlesOf } from './help'

// '/gym' contains none of the longer texts in the table, so it gets an empty list and its first
// article is undefined.
it.each([
  ['/', 4, 'how-to-register-client'],
  ['/gym', 0, undefined],
  ['/gym/warehouse/opened-receipts', 5, 'how-to-manage-products-and-warehouse'],
  ['/gym/stats/sales', 2, 'stats-charts'],
])('%s has %i articles, first %s', (path, count, first) => {
  expect(articlesOf(path)).toHaveLength(count)
  expect(articlesOf(path)[0]).toBe(first)
})

it('leads Slovak gyms to the Slovak article, as long as they read Slovak', () => {
  useRoot().myGym = { locale: 'sk' } as Gym
  // The gym's locale alone doesn't change the address; the chosen language has to match as well.
  expect(articleAddress('sales-stats')).toMatch(/example\/en\/sales-stats$/)
  currentLanguage.value = 'sk'
  expect(articleAddress('sales-stats')).toMatch(/example\/sales-stats$/)
})
