import { gymsOf, isActive, staffedGyms, unfinishedOrders } from '../../back-office'
import type { Routes } from '../../calls'
import { challenges, marksOf } from '../../demo/back-office'
import { improvements } from '../../demo/improvements'
import { posts } from '../../demo/posts'

export default {
  'GET api/v2/admin/dashboard/stats': ({ service }) => {
    const gyms = gymsOf(service).filter((gym) => !marksOf(gym).deleted_at)
    const partners = gyms.filter((gym) => marksOf(gym).type === 'partner')
    const clients = gyms.flatMap((gym) => gym.clients)
    return {
      stats: {
        gyms: {
          partners: partners.length,
          total: gyms.length,
          tablets_sum: gyms.reduce((sum, gym) => sum + marksOf(gym).tablets_count, 0),
          by_country: [...new Set(partners.map(({ locale }) => locale))].map((locale) => ({
            locale,
            total: partners.filter((gym) => gym.locale === locale).length,
          })),
        },
        clients: {
          total: clients.length,
          uses_mobile_app: clients.filter(({ signed_via_app }) => signed_via_app).length,
          with_public_profile: clients.filter(({ accepted_terms_at }) => accepted_terms_at).length,
          with_verified_email: clients.filter(({ user }) => user.email_verified_at).length,
        },
      },
    }
  },

  'GET api/v2/admin/sidebar/data': ({ service }) => ({
    unfinished_orders_count: unfinishedOrders(service).length,
    unhandled_improvement_suggestions: staffedGyms(service)
      .flatMap(improvements)
      .filter(({ status }) => status === 'unhandled').length,
    active_challenges_count: challenges(service).filter(isActive).length,
    social_posts_count: staffedGyms(service).flatMap(posts).length,
  }),
} satisfies Routes
