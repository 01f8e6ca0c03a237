/*
 * Checks where the route guards lead each kind of account, with true meaning that the page opens.
 * `signIn` sets up the session that the guards read, and `visit` hands `guard` a bare route of a
 * path and guard names. The kiosk check runs in each visit too, as `guard` puts it before the
 * named ones. The cases for nobody hold only while no sign-in is left over from an earlier case.
 */
import type { RouteLocationNormalized } from 'vue-router'
import { expect, it } from 'vitest'
import { cookies, storage } from '@/platform/storage'
import type { StaffPermission } from '@/store/staff-accounts'
import type { AccountType, User } from '@/store/users'
import { guard, type GuardName } from './guards'
import { useSession } from './session'

/**
 * The cast leaves out the rest of the user, so a guard that begins to read another field finds
 * undefined here until it is added.
 */
function signIn(type: AccountType, permissions: StaffPermission[] = []) {
  storage.set('_token.cookieSession', true)
  cookies.set('XSRF-TOKEN', 'x')
  useSession().setUser({ id: 1, account: { type, connectable: { permissions } } } as User)
}

const visit = (path: string, guards: GuardName[] = ['auth']) =>
  guard({ path, meta: { guards } } as RouteLocationNormalized)

// An admin passes `can_manipulate_employees`, which is built with `needs`, but not `is_owner`,
// which looks at the account type alone and accepts just an owner or an unknown type.
it.each<[who: AccountType | 'nobody', path: string, guards: GuardName[], result: string | true]>([
  ['nobody', '/gym/clients', ['auth'], '/login'],
  ['nobody', '/login', ['auth'], true],
  ['nobody', '/news', [], true],
  ['manager', '/login', ['auth'], '/'],
  ['manager', '/gym-orders', ['auth', 'is_owner'], '/'],
  ['manager', '/administration/gyms', ['auth', 'is_administrator'], '/gym'],
  ['manager', '/gym/warehouse/cash-register', ['auth', 'can_manipulate_cash_register'], '/'],
  ['owner', '/gym/warehouse/cash-register', ['auth', 'can_manipulate_cash_register'], true],
  ['owner', '/gym-orders', ['auth', 'is_owner'], true],
  ['manager', '/gym/employees', ['auth', 'can_manipulate_employees'], '/'],
  ['admin', '/gym/employees', ['auth', 'can_manipulate_employees'], true],
  ['admin', '/gym-orders', ['auth', 'is_owner'], '/'],
  ['admin', '/', ['auth', 'account_administrator_watch'], '/administration/gyms'],
])('leads %s from %s with %j to %s', (who, path, guards, result) => {
  if (who !== 'nobody') signIn(who)
  expect(visit(path, guards)).toBe(result)
})

// An owner starts with both rights and loses them one by one through restrictions; a manager or
// trainer starts with none and gains them through permissions.
it.each<[AccountType, StaffPermission[], pages: GuardName[]]>([
  ['owner', [], ['can_see_graphs_and_stats', 'stats_full_access']],
  ['owner', ['can_not_see_graphs_and_stats'], ['stats_full_access']],
  ['owner', ['stats_full_access_disabled'], ['can_see_graphs_and_stats']],
  ['manager', [], []],
  ['trainer', ['can_see_graphs_and_stats'], ['can_see_graphs_and_stats']],
  ['admin', [], ['can_see_graphs_and_stats', 'stats_full_access']],
])('shows %s with %j the statistics that ask for %j, and no others', (type, permissions, pages) => {
  signIn(type, permissions)
  // `pages.includes(name) || '/'` gives true for a listed guard and the path of the refusal for
  // the other, so each row checks both outcomes.
  for (const name of ['can_see_graphs_and_stats', 'stats_full_access'] as const)
    expect(visit('/gym/stats/x', ['auth', name])).toBe(pages.includes(name) || '/')
})

it('keeps a kiosk on its own page, and off a page whose path merely contains that one', () => {
  storage.set('standalone', true)
  // The kiosk flag restricts nothing until somebody is signed in; otherwise the sign-in page
  // itself would be out of reach.
  expect(visit('/login')).toBe(true)
  signIn('manager')
  expect(visit('/profile')).toBe('/standalone-check-in')
  expect(visit('/standalone-check-in')).toBe(true)
  expect(visit('/gym/standalone-check-in/x')).toBe('/standalone-check-in')
})
