/*
 * Checks the table of routes together with the guards: which pages each type of account is
 * refused, and which open without a sign-in. Both lists are exact, so a new route with other
 * guards shows up here.
 */
import { expect, it } from 'vitest'
import { guard } from './core/guards'
import { useSession } from './core/session'
import { cookies, storage } from './platform/storage'
import { routes } from './routes'
import type { AccountType, User } from './store/users'

const needOwner = ['/gym-orders', '/gym/affiliate-and-promotions']
const needRight = [
  '/gym/employees',
  '/gym/stats/charts',
  '/gym/stats/log',
  '/gym/stats/non-clients-attendance',
  '/gym/stats/on-these-days',
  '/gym/warehouse/cash-register',
]
/**
 * Taken from the table itself, so new pages of the back office are expected to be closed without
 * an entry here.
 */
const ofOperators = routes.map(({ path }) => path).filter((path) => path.startsWith('/administration/'))
/**
 * Has to be in alphabetical order, since the test sorts only the pages it found.
 */
const withoutSignIn = [
  ...['/gym', '/improvements', '/login', '/logout', '/news', '/offline-backup'],
  ...['/print', '/print/qr-code', '/print/wordline'],
]

const pages = routes.filter(({ redirect }) => !redirect)
/**
 * The guard gets the route's pattern as its path, such as `/gym/clients/:id`, and never a real
 * address.
 */
const mayOpen = (path: string) => guard({ path, meta: pages.find((page) => page.path === path)!.meta! }) === true
const refused = () => pages.map(({ path }) => path).filter((path) => path !== '/login' && !mayOpen(path))

function signIn(type: AccountType) {
  storage.set('_token.cookieSession', true)
  cookies.set('XSRF-TOKEN', 'x')
  // With an empty list of permissions, only the type of account can open a page.
  useSession().setUser({ id: 1, account: { type, connectable: { permissions: [] } } } as unknown as User)
}

// Operators are refused the start page as well, but not the other statistics or the employees.
it.each<[AccountType, string[]]>([
  ['owner', ofOperators],
  ['manager', [...needOwner, ...needRight, ...ofOperators]],
  ['trainer', [...needOwner, ...needRight, ...ofOperators]],
  ['admin', ['/', ...needOwner, '/gym/warehouse/cash-register']],
])('keeps a %s without special rights from these pages, and no others', (type, expected) => {
  signIn(type)
  expect(refused().sort()).toEqual(expected.toSorted())
})

it('opens only a few pages without a sign-in', () =>
  expect(
    pages
      .map(({ path }) => path)
      .filter(mayOpen)
      .sort(),
  ).toEqual(withoutSignIn))
