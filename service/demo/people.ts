import { createAccount, createPerson, type Person, type Role } from '../people'
import { at } from '../time'

const person = (id: number, name: string, email: string, roles: Role[]): Person =>
  createPerson(
    id,
    name,
    email,
    roles.map((role, index) => createAccount(id * 10 + index, { created_at: at(-400 + id * 30, '09:00'), ...role })),
  )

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
