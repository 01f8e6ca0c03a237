/*
 * Fetches the figures of the back office: the statistics for the dashboard and the counts for the
 * navigation. Both are reads without arguments. The store holds neither answer, so a caller keeps
 * the figures itself and calls again to refresh them.
 */
import { defineStore } from 'pinia'
import { http, type Answer } from '@/platform/http'

/** Counts of the whole service. */
export interface ServiceStats {
  gyms: {
    partners: number
    total: number
    tablets_sum: number
    by_country: { locale: string; total: number }[]
  }
  clients: {
    total: number
    uses_mobile_app: number
    with_public_profile: number
    with_verified_email: number
  }
}

/** What the back office's navigation counts. */
export interface AdminSidebarData {
  unfinished_orders_count: number
  unhandled_improvement_suggestions: number
  active_challenges_count: number
  social_posts_count: number
}

export const useAdmin = defineStore('admin', () => ({
  getStats: (): Answer<{ stats: ServiceStats }> => http.get('api/v2/admin/dashboard/stats'),

  getAdminSidebarData: (): Answer<AdminSidebarData> => http.get('api/v2/admin/sidebar/data'),
}))
