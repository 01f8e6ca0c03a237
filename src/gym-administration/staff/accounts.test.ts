import { expect, it } from 'vitest'
import type { StaffAccount } from '@/store/staff-accounts'
import { accessTo, rowOf } from './accounts'

const row = (id: number, type: 'owner' | 'manager' | null, created: string, isTrainer = false) =>
  rowOf({
    id,
    created_at: created,
    trainer: isTrainer ? { id: 90 + id } : null,
    account: type && { id: 10 + id, type, connectable_type: type === 'owner' ? 'Kavoro\\GymOwner' : 'Kavoro\\Staff' },
  } as StaffAccount)

const rows = [
  row(1, 'owner', '2025-03-01'),
  row(2, 'owner', '2024-01-01', true), // leads classes, too
  row(3, 'manager', '2023-01-01', true),
  row(4, null, '2022-01-01'),
]

it('shows somebody who leads classes as a trainer, but never an owner', () => {
  expect(rows.map(({ account }) => account?.type)).toEqual(['owner', 'owner', 'trainer', undefined])
})

it.each([
  ['the first owner', 2, [true, true, true, false], [true, false, true, false]],
  ['another owner', 1, [false, false, true, false], [true, false, true, false]],
])('tells which accounts %s may change and delete', (_, me, mayChange, canBeDeleted) => {
  const access = rows.map((one) => accessTo({ ...one }, rows, me)) // a copy, as a reload makes it
  expect(access.map((one) => one.mayChange)).toEqual(mayChange)
  expect(access.map((one) => one.canBeDeleted)).toEqual(canBeDeleted)
  expect(access.map((one) => one.hasPin)).toEqual([false, false, true, false])
})
