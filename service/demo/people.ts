export type AccountType = 'owner' | 'manager' | 'trainer' | 'admin'

export interface Account {
  id: number
  type: AccountType
  gymId: number
  permissions: string[]
}

/** Somebody who signs in to the staff client. */
export interface Person {
  id: number
  name: string
  email: string
  username: string
  password: string
  phone_number: string | null
  image: string | null
  accounts: Account[]
  /** The account that the person works in. */
  accountId: number
}

const person = (id: number, name: string, email: string, accounts: Omit<Account, 'id'>[]): Person => ({
  id,
  name,
  email,
  username: email.split('@')[0]!,
  password: 'demo-kavoro',
  phone_number: `+421 905 418 ${200 + id}`,
  image: null,
  accounts: accounts.map((account, index) => ({ ...account, id: id * 10 + index })),
  accountId: id * 10,
})

const MANAGER_PERMISSIONS = [
  'can_update_ticket_credit',
  'can_pause_ticket',
  'can_manage_global_events_calendar',
  'can_manipulate_cash_register',
  'can_communicate',
  'can_see_products',
]

/** One person for each kind of account; the owner has both gyms. */
export const createPeople = (): Person[] => [
  person(1, 'Zuzana Kráľová', 'owner@kavoro.example', [
    { type: 'owner', gymId: 1, permissions: [] },
    { type: 'owner', gymId: 2, permissions: [] },
  ]),
  person(2, 'Martin Hudák', 'manager@kavoro.example', [
    { type: 'manager', gymId: 1, permissions: MANAGER_PERMISSIONS },
  ]),
  person(3, 'Simona Kučerová', 'trainer@kavoro.example', [{ type: 'trainer', gymId: 1, permissions: [] }]),
  person(4, 'Adam Novotný', 'operator@kavoro.example', [{ type: 'admin', gymId: 1, permissions: [] }]),
]
