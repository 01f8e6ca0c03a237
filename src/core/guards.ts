import type { RouteLocationNormalized } from 'vue-router'
import { storage } from '@/platform/storage'
import type { OwnerRestriction, StaffRight } from '@/store/staff-accounts'
import { usePermissions } from './permissions'
import { useSession } from './session'
import { isExpired } from './token'

type Target = Pick<RouteLocationNormalized, 'path' | 'meta'>

const KIOSK = '/standalone-check-in'

const accountType = () => {
  const { user } = useSession()
  return user ? user.account?.type : undefined
}

/** Operators may do whatever the gym's owner may. */
const needs =
  (right: StaffRight, ...restrictions: OwnerRestriction[]) =>
  () => {
    const { isAdmin, isOwnerOrHasPermissionTo } = usePermissions()
    return isAdmin || isOwnerOrHasPermissionTo(right, restrictions) ? undefined : '/'
  }

/** Who may open a page. Each guard gives the path to go to instead, or nothing when the page may open. */
export const guards = {
  auth({ path }: Target) {
    const session = useSession()
    const isSignIn = path.replace(/\/+$/, '') === '/login'
    if (session.loggedIn && isExpired(session.strategy)) session.expire()
    if (session.loggedIn) return isSignIn ? '/' : undefined
    return isSignIn ? undefined : '/login'
  },
  account_administrator_watch: () => (accountType() === 'admin' ? '/administration/gyms' : undefined),
  is_owner: () => (['owner', undefined].includes(accountType()) ? undefined : '/'),
  can_manipulate_cash_register: () =>
    usePermissions().isOwnerOrHasPermissionTo('can_manipulate_cash_register') ? undefined : '/',
  can_manipulate_employees: needs('can_manipulate_employees'),
  can_see_graphs_and_stats: needs('can_see_graphs_and_stats', 'can_not_see_graphs_and_stats'),
  stats_full_access: needs('stats_full_access', 'stats_full_access_disabled'),
  is_administrator: () => (['admin', undefined].includes(accountType()) ? undefined : '/gym'),
}

export type GuardName = keyof typeof guards

/** Members use a kiosk alone, so it opens no other page while somebody of the staff is signed in. */
const non_presentation_active = ({ path }: Target) =>
  useSession().loggedIn && storage.getLocal('standalone') === true && path.replace(/\/+$/, '') !== KIOSK
    ? KIOSK
    : undefined

/** Gives the path to go to instead, from the first guard that objects, or true. */
export function guard(to: Target): string | true {
  for (const check of [non_presentation_active, ...(to.meta.guards ?? []).map((name) => guards[name])]) {
    const instead = check(to)
    if (instead) return instead
  }
  return true
}
