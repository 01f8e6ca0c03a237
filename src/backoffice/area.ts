import type { Area } from '@/areas'

export default {
  pages: {
    '/administration/api-keys': () => import('./api-keys/ApiKeysPage.vue'),
    '/administration/challenges': () => import('./challenges/ChallengesPage.vue'),
    '/administration/challenges/:id': () => import('./challenges/ChallengePage.vue'),
    '/administration/communication': () => import('./messages/MessagesPage.vue'),
    '/administration/gyms': () => import('./gyms/GymsPage.vue'),
    '/administration/gyms/database': () => import('./leads/LeadsPage.vue'),
    '/administration/gyms/franchises': () => import('./franchises/FranchisesPage.vue'),
    '/administration/gyms/orders': () => import('./orders/GymOrdersPage.vue'),
    '/administration/push_notifications': () => import('./messages/PushPage.vue'),
    '/administration/stats': () => import('./stats/StatsPage.vue'),
  },
} satisfies Area
