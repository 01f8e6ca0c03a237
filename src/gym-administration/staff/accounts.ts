import { connectableToUserType } from '@/core/permissions'
import type { StaffAccount } from '@/store/staff-accounts'

/** Somebody who is both a manager and an owner has two rows, so the `id` of a row is that of the account. */
export interface AccountRow extends StaffAccount {
  personId: number
}

/** Somebody who leads classes is shown as a trainer. Owners stay owners, since their accounts are protected. */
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

/** The oldest owner account. Nobody can delete it, and only this owner can change the accounts of other owners. */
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
