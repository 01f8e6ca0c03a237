import { communityName } from '@/core/options'
import { config } from '@/platform/config'
import { t } from '@/platform/texts'
import type { Entry } from '@/shell/navigation/sections'
import type { AdminSidebarData } from '@/store/admin'

export interface AdminEntry extends Entry {
  count?: keyof AdminSidebarData
  /** What is counted waits for an operator, so the count has the more striking colour. */
  isWaiting?: boolean
  /** Has a button for a new gym. */
  addsGym?: boolean
}

interface AdminSection {
  title: string
  entries: AdminEntry[]
}

/** Tools for running the service. Each opens in a new tab. */
export const outside = [
  { text: 'Horizon', to: `${config.main_kavoro_url}/horizon`, icon: 'mdi-playlist-star' },
  { text: 'Telescope', to: `${config.main_kavoro_url}/telescope`, icon: 'mdi-telescope' },
  { text: 'Nova', to: `${config.main_kavoro_url}/nova`, icon: 'mdi-apps' },
]

/** The pages of the back office. It is in Slovak; only texts that it shares with the staff's pages are translated. */
export const adminSections = (): AdminSection[] => [
  {
    title: 'Fitness centrá',
    entries: [
      { text: t('list'), to: '/administration/gyms', icon: 'mdi-office-building', addsGym: true },
      { text: 'Databáza', to: '/administration/gyms/database', icon: 'mdi-database' },
      { text: 'Franšízy', to: '/administration/gyms/franchises', icon: 'mdi-diamond-stone' },
    ],
  },
  {
    title: t('administration'),
    entries: [
      { text: communityName, to: '/social', icon: 'mdi-transit-connection-variant', count: 'social_posts_count' },
      { text: t('breadcrumbs.communication'), to: '/administration/communication', icon: 'mdi-message-reply-text' },
      {
        text: 'Objednávky',
        to: '/administration/gyms/orders',
        icon: 'mdi-cart-outline',
        count: 'unfinished_orders_count',
        isWaiting: true,
      },
      { text: 'Výzvy', to: '/administration/challenges', icon: 'mdi-run-fast', count: 'active_challenges_count' },
      { text: 'Štatistiky', to: '/administration/stats', icon: 'mdi-chart-arc' },
      { text: 'API Kľúče', to: '/administration/api-keys', icon: 'mdi-key' },
      {
        text: t('breadcrumbs.improvements'),
        to: '/administration/improvements',
        icon: 'mdi-lightbulb-on-outline',
        count: 'unhandled_improvement_suggestions',
        isWaiting: true,
      },
    ],
  },
]
