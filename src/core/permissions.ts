/*
 * Derives roles, rights and visible calendars from the account of the session's user. Everything
 * goes through one computed account, so a sign-in or a switch of accounts changes all answers at
 * once, and without a user the checks refuse. Roles are compared by type, rights are looked up in
 * the account's list, and the calendar checks combine a right with the trainer's id.
 */
import { defineStore } from 'pinia'
import { computed } from 'vue'
import type { OwnerRestriction, StaffPermission, StaffRight } from '@/store/staff-accounts'
import type { AccountType } from '@/store/users'
import { useSession } from './session'

type Id = number | null | undefined

/** Who is signed in, and what the account allows. */
export const usePermissions = defineStore('permissions', () => {
  const session = useSession()
  const account = computed(() => (session.user ? session.user.account : undefined))
  // Gives a computed value, not a plain boolean, so that the roles follow the session.
  const is = (...types: AccountType[]) => computed(() => types.some((type) => type === account.value?.type))

  // Rights and an owner's restrictions stand in the same list, so this serves both. A missing
  // account or list counts as not held.
  const holds = (permission: StaffPermission) => account.value?.connectable?.permissions?.includes(permission) ?? false

  /**
   * Operators don't count as owners here, unlike in `isOwner`. An owner may do everything, but for the restrictions.
   */
  function isOwnerOrHasPermissionTo(permission: StaffRight, excluded: OwnerRestriction[] = []): boolean {
    // For an owner the asked permission isn't looked at, only the restrictions that the caller
    // passes: a held restriction that isn't passed has no effect. For everybody else `excluded` is
    // ignored.
    return account.value?.type === 'owner' ? !excluded.some(holds) : holds(permission)
  }

  const seesAllCalendars = () => isOwnerOrHasPermissionTo('can_manage_global_events_calendar')
  // Without the first test, a calendar with no trainer would count as one's own when nobody is
  // signed in, since undefined equals undefined.
  const isMine = (trainerId: Id) => Boolean(trainerId) && trainerId === account.value?.connectable_id
  const canShowReservables = (reservables: { trainer?: { connectable_id?: Id } | null }[]) =>
    seesAllCalendars() || reservables.some(({ trainer }) => isMine(trainer?.connectable_id))

  return {
    /** An operator of the service. */
    isAdmin: is('admin'),
    isOwner: is('owner', 'admin'),
    isManager: is('manager'),
    isTrainer: is('trainer'),

    /** The person's other staff accounts. */
    authUserSwitchableAccounts: computed(() =>
      session.user
        ? (session.user.accounts ?? []).filter(
            ({ id, type }) => ['owner', 'trainer', 'manager'].includes(type) && id !== account.value?.id,
          )
        : [],
    ),

    isOwnerOrHasPermissionTo,
    canShowReservables,
    // Goes through the list check, so that one calendar and several follow the same rule.
    canShowReservable: (reservable: Parameters<typeof canShowReservables>[0][number]) =>
      canShowReservables([reservable]),
    // Here the records carry the trainer's id directly. An empty list gives false, except to those
    // who see all calendars.
    canShowCalendar: (calendars: { trainer_id?: Id }[]) =>
      seesAllCalendars() || calendars.some(({ trainer_id }) => isMine(trainer_id)),
  }
})

/** The type of another staff member's account. */
export function connectableToUserType(staff: {
  account?: { connectable_type?: string | null } | null
  trainer?: object | null
}) {
  // Comes first, so an owner who also has a trainer record stays an owner.
  if (staff.account?.connectable_type?.includes('GymOwner')) return 'owner'
  // Whoever is neither counts as a manager, also when the account is missing.
  return staff.trainer ? 'trainer' : 'manager'
}
