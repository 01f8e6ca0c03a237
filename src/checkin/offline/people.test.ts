import { expect, it } from 'vitest'
import type { OfflineClient } from '@/store/backup'
import { peopleOf } from './people'

it('offers no entry from a membership that has ended since the copy was made', () => {
  const ticket = (type: string, expires_at: string | null) => ({ type, expires_at, status: 'active', credit: 5 })
  const client = {
    id: 5,
    user: { name: 'Eva' },
    tickets_with_foreign: [ticket('period', '2026-12-31 23:59:59'), ticket('entry', '2026-12-31 23:59:59')],
    shared_tickets: [ticket('period', '2027-01-01 23:59:59'), ticket('entry', null)],
  } as unknown as OfflineClient
  const { tickets_with_foreign, shared_tickets } = peopleOf([client], [], '2027-01-01')[0]!.client!
  const states = [...tickets_with_foreign, ...shared_tickets].map(({ status }) => status)
  expect(states).toEqual(['empty', 'inactive', 'active', 'active'])
})

it('lists everybody, also when a member lacks the list of shared memberships', () => {
  const members = [{ shared_tickets: [] }, {}].map((known, id) => ({
    id,
    user: {},
    tickets_with_foreign: [],
    ...known,
  }))
  const people = peopleOf(members as unknown as OfflineClient[], [], '2027-01-01')
  expect(people.map(({ client }) => client!.shared_tickets)).toEqual([[], []])
})
