/*
 * Builds the table of all pages for the router. Each entry joins a path with its component from
 * `pages`, the layout around it and the names of the guards that decide who may open it. The
 * helpers below stand for the usual combinations, so a page with its own right calls `route`
 * directly. A layout can also be a function, which looks at the session when it is called and not
 * when the table is built.
 */
import type { RouteRecordRaw } from 'vue-router'
import { pages } from './areas'
import type { GuardName } from './core/guards'
import { useSession } from './core/session'
import type { LayoutName } from './layouts'

/**
 * Extends the router's own type, so that `meta` is checked here and wherever a route is read.
 */
declare module 'vue-router' {
  interface RouteMeta {
    layout?: LayoutName | (() => LayoutName)
    /**
     * Without a guard the page opens for guests, too; a page for staff therefore needs at least
     * `auth`.
     */
    guards?: GuardName[]
  }
}

/** The page comes from its area's `area.ts`. The route's name is its path, with "-" for "/". */
const route = (path: string, layout: LayoutName | (() => LayoutName), ...guards: GuardName[]) =>
  ({
    path,
    name: path.slice(1).replaceAll('/', '-').replace(/[:?]/g, '') || 'index',
    component: pages[path]!,
    meta: { layout, guards },
  }) satisfies RouteRecordRaw

/**
 * For pages open to everybody who works at a gym, whatever their rights.
 */
const staff = (path: string) => route(path, 'application', 'auth')
const ownersOnly = (path: string) => route(path, 'application', 'auth', 'is_owner')
const statistics = (path: string) => route(path, 'application', 'auth', 'can_see_graphs_and_stats')
const operators = (path: string) => route(path, 'administration', 'auth', 'is_administrator')

/**
 * Without a user this gives the frame of the back office, so pages that guests can open need
 * `frameOfAccountOrGuest`. A user whose account is missing gets the frame of the application.
 */
const frameOfAccount = () => {
  const { user } = useSession()
  return user && user.account?.type !== 'admin' ? 'application' : 'administration'
}

/**
 * For pages that open without a sign-in, too. Operators keep the frame of the back office: with another frame, the page
 * that an outage leads them away from would be lost, and what they typed in it.
 */
const frameOfAccountOrGuest = () => (useSession().user ? frameOfAccount() : 'application')

/**
 * A path must be written exactly as its key in `pages`, since the `!` in `route` keeps a missing
 * page from being noticed by the type check. The names follow from the paths: `/gym/clients/:id`
 * becomes `gym-clients-id`, and `/` becomes `index`. Two paths must not end in the same name,
 * because the router would keep only the later route.
 */
export const routes: RouteRecordRaw[] = [
  route('/', 'application', 'auth', 'account_administrator_watch'),
  route('/login', 'default', 'auth'),
  route('/logout', 'default'),
  route('/gym', 'application'),
  route('/profile', frameOfAccount, 'auth'),
  route('/social', frameOfAccount, 'auth'),
  route('/news', frameOfAccountOrGuest),
  route('/improvements', frameOfAccountOrGuest),
  route('/offline-backup', frameOfAccountOrGuest),
  route('/standalone-check-in', 'presentation', 'auth'),
  route('/print', 'print'),
  route('/print/qr-code', 'print'),
  route('/print/wordline', 'print'),

  staff('/getting-started'),
  ownersOnly('/gym-orders'),
  ownersOnly('/gym/affiliate-and-promotions'),
  staff('/gym/quick-access'),
  staff('/gym/clients'),
  staff('/gym/clients/:id'),
  staff('/gym/clients/:id/membership-payments'),
  staff('/gym/tickets'),
  staff('/gym/events'),
  staff('/gym/reservations'),
  staff('/gym/communication'),
  route('/gym/employees', 'application', 'auth', 'can_manipulate_employees'),
  staff('/gym/locker-groups/history'),
  statistics('/gym/stats/charts'),
  statistics('/gym/stats/log'),
  route('/gym/stats/non-clients-attendance', 'application', 'auth', 'stats_full_access'),
  statistics('/gym/stats/on-these-days'),
  staff('/gym/stats/sales'),
  route('/gym/warehouse/cash-register', 'application', 'auth', 'can_manipulate_cash_register'),
  staff('/gym/warehouse/opened-receipts'),
  staff('/gym/warehouse/products'),
  staff('/gym/warehouse/receipt-cards'),
  staff('/gym/warehouse/stocktakings'),
  staff('/gym/warehouse/stocktakings/:id'),
  staff('/gym/warehouse/suppliers'),
  staff('/gym/warehouse/supplies'),
  staff('/gym/administration/apps'),
  staff('/gym/administration/categories'),
  staff('/gym/administration/categories/:id'),
  staff('/gym/administration/integrations'),
  staff('/gym/administration/modules'),
  staff('/gym/administration/online-payments'),
  staff('/gym/administration/online-payments/:id'),
  staff('/gym/administration/rewards'),
  staff('/gym/administration/settings'),
  staff('/gym/administration/shared-documents'),

  { path: '/administration', name: 'administration', redirect: '/administration/gyms' },
  operators('/administration/api-keys'),
  operators('/administration/challenges'),
  operators('/administration/challenges/:id'),
  operators('/administration/communication'),
  operators('/administration/gyms'),
  operators('/administration/gyms/database'),
  operators('/administration/gyms/franchises'),
  operators('/administration/gyms/orders'),
  operators('/administration/improvements'),
  operators('/administration/push_notifications'),
  operators('/administration/stats'),
]
