/*
 * Mounts the overview of a day for a trainer and checks which resources are shown and which of
 * them can be opened.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useSession } from '@/core/session'
import type { Reservable } from '@/store/reservables'
import type { User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import DayOverview from './DayOverview.vue'

it('shows a trainer all resources, and opens only those that have a tab', async () => {
  const day = '2026-12-23'
  fakeService({ [`GET api/v2/manager/reservables/reservations/${day}`]: { data: { reservations: [] } } })
  // The trainer's `connectable_id` of 30 is what ties the account to "Coaching" below; "Squash"
  // has no trainer and so no tab for this account.
  useSession().setUser({ id: 1, account: { id: 10, type: 'trainer', connectable_id: 30 } } as User)
  const reservables = [
    { id: 1, name: 'Squash', trainer: null },
    { id: 2, name: 'Coaching', trainer: { connectable_id: 30 } },
  ] as Reservable[]
  const overview = mount(DayOverview, { props: { day, today: day, reservables } })
  // Both heads are clicked, so the single `select` event proves that the click on "Squash" was
  // ignored and not merely left out.
  for (const head of overview.findAll('.resources-head')) await head.trigger('click')
  expect(overview.findAll('.resources-head').map((head) => head.text())).toEqual(['Squash', 'Coaching'])
  expect(overview.emitted('select')).toEqual([[reservables[1]]])
})
