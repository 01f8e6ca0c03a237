import type { Session } from './sessions'
import { now, random } from './time'

type AccountType = 'owner' | 'manager' | 'trainer' | 'admin'

export interface Account {
  id: number
  type: AccountType
  gymId: number
  /** What the account may do; in an owner's account, what it may not do. */
  permissions: string[]
  pin: string | null
  /** The ids of the categories that the account may give to clients; none means all. */
  categories: number[]
  /** Where receipts are printed. */
  dotypos_branch_id: number | string | null
  created_at: string
}

/** Somebody who signs in to the staff client. */
export interface Person {
  id: number
  name: string
  email: string | null
  username: string
  password: string
  phone_number: string | null
  /** The version of the picture, with which its address ends. */
  image: string | null
  picture: File | null
  /** After signing in, a person works in the first one. */
  accounts: Account[]
}

/** The account that somebody works in. It is kept for each device: switching on the phone must not switch the desk. */
export const accountOf = ({ person: { accounts }, session }: { person: Person; session?: Session }) =>
  accounts.find(({ id }) => id === session?.accountId) ?? accounts[0]!

/** Operators work in a gym without being its staff. */
export const isStaffOf = (gym: { id: number }) => (account: Account) =>
  account.gymId === gym.id && account.type !== 'admin'

/** What the service calls an account's own record. */
export const classOf = ({ type }: Account) => (type === 'owner' ? 'Kavoro\\GymOwner' : 'Kavoro\\GymEmployee')

export type Role = Pick<Account, 'type' | 'gymId' | 'permissions'> & Partial<Account>

export const createAccount = (id: number, role: Role): Account => ({
  id,
  pin: role.type === 'owner' ? null : newPin(id),
  categories: [],
  dotypos_branch_id: null,
  created_at: now(),
  ...role,
})

export const newPin = (seed: number) => String(1000 + Math.floor(random(seed) * 9000))

const firstName = (name: string) => name.split(' ')[0]!.normalize('NFD').replace(/\W/g, '').toLowerCase()

export const createPerson = (id: number, name: string, email: string | null, accounts: Account[]): Person => ({
  id,
  name,
  email,
  accounts,
  username: email ? email.split('@')[0]! : `${firstName(name)}${id}`,
  password: 'demo-kavoro',
  phone_number: `+421 920 418 ${200 + id}`,
  image: null,
  picture: null,
})
