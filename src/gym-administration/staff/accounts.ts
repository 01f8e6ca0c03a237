import { connectableToUserType } from '@/core/permissions'
import type { StaffAccount } from '@/store/staff-accounts'

/** Somebody who is a manager and an owner has two rows: what tells them apart is the account. */
export interface AccountRow extends StaffAccount {
  personId: number
}

/** An account that leads classes is a trainer's, unless it is an owner's: that one keeps an owner's protection. */
export function rowOf(person: StaffAccount): AccountRow {
  const { id: personId, account } = person
  const isTrainer = account && connectableToUserType(person) === 'trainer'
  return {
    ...person,
    id: account?.id ?? -personId,
    personId,
    account: isTrainer ? { ...account, type: 'trainer' } : account,
  }
}

const isOwner = ({ account }: StaffAccount) => account?.type === 'owner'

/** Whoever has owned the gym longest: nobody deletes that account, and it alone changes those of other owners. */
const firstOwner = (rows: AccountRow[]) =>
  rows.filter(isOwner).toSorted((one, other) => one.created_at.localeCompare(other.created_at))[0]

/** What the person with that id may do to an account of the list. */
export function accessTo(row: AccountRow, rows: AccountRow[], personId?: number) {
  const first = firstOwner(rows)
  return {
    mayChange: Boolean(row.account) && (!isOwner(row) || first?.personId === personId),
    canBeDeleted: Boolean(row.account) && row.id !== first?.id,
    hasPin: Boolean(row.account) && !isOwner(row),
  }
}
