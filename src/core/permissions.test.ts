/*
 * Checks the rules for rights, roles and calendars by signing in accounts of different types and
 * asking the permissions store. Each sign-in replaces the session's user, and the store derives
 * its answers from that user, so one store can be asked again after the next sign-in.
 */
import { expect, it } from 'vitest'
import type { OwnerRestriction, StaffPermission, StaffRight } from '@/store/staff-accounts'
import type { AccountType, User } from '@/store/users'
import { usePermissions } from './permissions'
import { useSession } from './session'

/**
 * The person's own `connectable_id` is 7, which the calendar tests match against trainers. Without
 * `permissions` the account has no list at all, which must work like an empty one.
 */
const signIn = (type: AccountType, permissions?: StaffPermission[]) =>
  useSession().setUser({ id: 1, account: { id: 10, type, connectable_id: 7, connectable: { permissions } } } as User)

/**
 * A right together with the restriction that takes it away from an owner.
 */
const charts: [StaffRight, OwnerRestriction[]] = ['can_see_graphs_and_stats', ['can_not_see_graphs_and_stats']]

// A restriction binds an owner only when the caller names it: the second row names the one held
// and fails, the third names none and passes, and the fourth holds a different one. For a manager
// the named restrictions play no part, only the right itself. An operator needs the right like any
// employee.
it.each<[AccountType, StaffPermission[] | undefined, [StaffRight, OwnerRestriction[]?], boolean]>([
  ['owner', undefined, charts, true],
  ['owner', ['can_not_see_graphs_and_stats'], charts, false],
  ['owner', ['can_not_see_graphs_and_stats'], ['can_see_graphs_and_stats'], true],
  ['owner', ['stats_full_access_disabled'], charts, true],
  ['manager', ['stats_full_access'], ['stats_full_access', ['stats_full_access_disabled']], true],
  ['manager', [], ['stats_full_access'], false],
  ['admin', [], ['can_communicate'], false],
  ['admin', ['can_communicate'], ['can_communicate'], true],
])('for %s with %j the test of %j gives %s', (type, permissions, asked, passes) => {
  signIn(type, permissions)
  expect(usePermissions().isOwnerOrHasPermissionTo(...asked)).toBe(passes)
})

// The same store object is asked before and after the sign-ins, so its values must follow the
// session.
it('counts operators as owners, and nobody before the sign-in', () => {
  const permissions = usePermissions()
  expect(permissions).toMatchObject({ isOwner: false, isAdmin: false, authUserSwitchableAccounts: [] })
  expect(permissions.isOwnerOrHasPermissionTo('can_communicate')).toBe(false)
  signIn('admin')
  expect(permissions).toMatchObject({ isOwner: true, isAdmin: true })
  signIn('owner')
  expect(permissions).toMatchObject({ isOwner: true, isAdmin: false })
})

// `own` is the answer for calendars of trainer 7, `others` that for calendars of trainer 8 or of
// no trainer.
it.each<[AccountType, StaffPermission[], own: boolean, others: boolean]>([
  ['owner', [], true, true],
  ['manager', ['can_manage_global_events_calendar'], true, true],
  ['trainer', [], true, false],
])('shows %s with %j the calendars of their own, and of others', (type, permissions, own, others) => {
  signIn(type, permissions)
  const { canShowReservable, canShowReservables, canShowCalendar } = usePermissions()
  const [mine, foreign, free] = [
    { trainer: { connectable_id: 7 } },
    { trainer: { connectable_id: 8 } },
    { trainer: null },
  ]
  // One matching calendar in a list is enough, so the foreign one beside it doesn't hide both.
  expect([canShowReservable(mine), canShowReservables([foreign, mine]), canShowCalendar([{ trainer_id: 7 }])]).toEqual(
    Array(3).fill(own),
  )
  // A calendar without a trainer belongs to nobody, so only those who see all calendars see it.
  expect([canShowReservable(free), canShowReservables([foreign]), canShowCalendar([{ trainer_id: null }])]).toEqual(
    Array(3).fill(others),
  )
})
