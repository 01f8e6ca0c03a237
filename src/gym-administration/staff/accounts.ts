import { connectableToUserType } from '@/core/permissions'
import type { StaffAccount } from '@/store/staff-accounts'

/** An account that leads classes is a trainer's, unless it is an owner's: that one keeps an owner's protection. */
export function withType(row: StaffAccount): StaffAccount {
  const isTrainer = row.account && connectableToUserType(row) === 'trainer'
  return isTrainer ? { ...row, account: { ...row.account!, type: 'trainer' } } : row
}

const isOwner = ({ account }: StaffAccount) => account?.type === 'owner'

/** Whoever has owned the gym longest: nobody deletes that account, and it alone changes those of other owners. */
export const firstOwner = (rows: StaffAccount[]) =>
  rows.filter(isOwner).toSorted((one, other) => one.created_at.localeCompare(other.created_at))[0]

/** What the person with that id may do to an account of the list. */
export function accessTo(row: StaffAccount, rows: StaffAccount[], personId?: number) {
  const first = firstOwner(rows)
  return {
    mayChange: Boolean(row.account) && (!isOwner(row) || first?.id === personId),
    canBeDeleted: Boolean(row.account) && row.account?.id !== first?.account?.id,
    hasPin: Boolean(row.account) && !isOwner(row),
  }
}
