import type { Component } from 'vue'
import type { RouteRecordRaw } from 'vue-router'
import type { GuardName } from './core/guards'
import { useSession } from './core/session'
import type { LayoutName } from './layouts'

declare module 'vue-router' {
  interface RouteMeta {
    layout?: LayoutName | (() => LayoutName)
    guards?: GuardName[]
  }
}

type Page = () => Promise<{ default: Component }>

/** Stands in for a page that isn't built yet. */
const unbuilt: Page = () => import('./shell/UnbuiltPage.vue')

/** The route's name is its path, with "-" for "/". */
const route = (path: string, page: Page, layout: LayoutName | (() => LayoutName), guards: GuardName[]) =>
  ({
    path,
    name: path.slice(1).replaceAll('/', '-').replace(/[:?]/g, '') || 'index',
    component: page,
    meta: { layout, guards },
  }) satisfies RouteRecordRaw

const staff = (path: string, page: Page = unbuilt) => route(path, page, 'application', ['auth'])
const ownersOnly = (path: string, page: Page = unbuilt) => route(path, page, 'application', ['auth', 'is_owner'])
const operators = (path: string, page: Page = unbuilt) =>
  route(path, page, 'administration', ['auth', 'is_administrator'])

const frameOfAccount = () => {
  const { user } = useSession()
  return user && user.account?.type !== 'admin' ? 'application' : 'administration'
}

export const routes: RouteRecordRaw[] = [
  route('/', unbuilt, 'application', ['auth', 'account_administrator_watch']),
  route('/login', () => import('./account/LoginPage.vue'), 'default', ['auth']),
  route('/logout', () => import('./account/LogoutPage.vue'), 'default', []),
  route('/gym', () => import('./shell/GymPage.vue'), 'application', []),
  route('/profile', () => import('./account/ProfilePage.vue'), frameOfAccount, ['auth']),
  route('/social', unbuilt, frameOfAccount, ['auth']),
  route('/news', unbuilt, 'application', []),
  route('/improvements', unbuilt, 'application', []),
  route('/offline-backup', unbuilt, 'application', []),
  route('/standalone-check-in', unbuilt, 'presentation', ['auth']),
  route('/print', unbuilt, 'print', []),
  route('/print/qr-code', unbuilt, 'print', []),
  route('/print/wordline', unbuilt, 'print', []),

  staff('/getting-started'),
  ownersOnly('/gym-orders'),
  ownersOnly('/gym/affiliate-and-promotions'),
  staff('/gym/quick-access', () => import('./shell/QuickAccessPage.vue')),
  staff('/gym/clients', () => import('./clients/ClientsPage.vue')),
  staff('/gym/clients/:id', () => import('./clients/ClientPage.vue')),
  staff('/gym/clients/:id/membership-payments'),
  staff('/gym/tickets'),
  staff('/gym/events'),
  staff('/gym/reservations'),
  staff('/gym/communication'),
  staff('/gym/employees'),
  staff('/gym/locker-groups/history'),
  staff('/gym/stats/charts'),
  staff('/gym/stats/log'),
  staff('/gym/stats/non-clients-attendance'),
  staff('/gym/stats/on-these-days'),
  staff('/gym/stats/sales'),
  staff('/gym/warehouse/cash-register'),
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
  // The payment's id is optional, but its route must not answer for the list.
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
