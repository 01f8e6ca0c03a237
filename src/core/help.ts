/*
 * Picks the documentation articles that suit a page and builds their addresses. The open route's
 * path goes through `articlesOf`, which looks it up in a table of path texts, and `useArticles`
 * keeps the result up to date. `articleAddress` puts an article's name behind the address of the
 * site, which depends on the reader's language. The names are tied to the keys of the texts, so an
 * article without a title fails to compile.
 */
import { computed } from 'vue'
import { useRoute } from 'vue-router'
import type { TextKey } from '@/platform/texts'
import { useSwitches } from './switches'

/**
 * Works on each text key by itself: `docs_titles.sales-stats` gives `sales-stats`, while a key
 * without the prefix gives never and so drops out of the union.
 */
type TitleOf<Key> = Key extends `docs_titles.${infer Article}` ? Article : never
/** An article of the documentation site. Its title is `docs_titles.` with its name. */
type Article = TitleOf<TextKey>

/** The articles that are offered on every page. */
export const generalArticles: Article[] = [
  'introducing-the-kavoro-software',
  'general-settings',
  'clients-identification',
  'kavoro-tablet-reader',
  'client-charge-membership',
]

/** The articles for the pages whose path contains a text. */
const docsPaths: [url: string, articles: Article[]][] = [
  [
    '/gym/clients',
    [
      'how-to-register-client',
      'how-to-register-existing-client',
      'client-charge-membership',
      'client-update-pause-move-membership',
      'card-change-lost-card',
      'documents-sharing-and-signing',
    ],
  ],
  [
    '/gym/reservations',
    [
      'events-vs-reservations',
      'creating-and-editing-reservation-template',
      'reservation-times-settings',
      'reservation-clients-management',
      'public-reservation-system-and-sharing',
      'stripe-payment-gateway-onboarding',
    ],
  ],
  [
    '/gym/events',
    [
      'events-vs-reservations',
      'creating-and-managing-events',
      'editing-and-cancelling-events',
      'automatic-event-repeaters',
      'create-and-manage-trainers',
      'public-reservation-system-and-sharing',
      'stripe-payment-gateway-onboarding',
    ],
  ],
  ['/gym/tickets', ['membership-templates', 'client-charge-membership', 'client-update-pause-move-membership']],
  [
    '/gym/warehouse',
    [
      'how-to-manage-products-and-warehouse',
      'how-to-sell-products',
      'barcode-scanning',
      'sales-stats',
      'connected-products',
    ],
  ],
  ['/gym/stats', ['stats-charts', 'sales-stats']],
  [
    '/gym/administration/integrations',
    ['stripe-payment-gateway-onboarding', 'door-access-control-locks', 'multisport-management'],
  ],
  ['/gym/communication', ['bulk-registered-cients-contact-and-newsletter', 'kavoro-app-promotions']],
]
/**
 * These stand apart from `docsPaths` because '/' is contained in every path: as an entry there it
 * would add them to all pages.
 */
const dashboardArticles: Article[] = [
  'how-to-register-client',
  'main-screen-work',
  'mobile-app-instalation',
  'kavoro-public-profile',
]

/**
 * All entries that match add their articles, in the order of the table, and the Set keeps the
 * first of any that repeat. A path without a match gives an empty list.
 */
export function articlesOf(path: string): Article[] {
  if (path === '/') return dashboardArticles
  const found = docsPaths.filter(([url]) => path.includes(url)).flatMap(([, articles]) => articles)
  return [...new Set(found)]
}

/** The articles for the open page. */
export function useArticles() {
  // `useRoute` injects the route, so this has to be called during a component's setup. The path is
  // read inside the computed, so the list follows each navigation.
  const route = useRoute()
  return computed(() => articlesOf(route.path))
}

/** The documentation site; Czech and Slovak readers get their own. */
export const docsAddress = () => import.meta.env.VITE_DOCS_URL + (useSwitches().isCzechoSlovak ? '' : '/en')

export const articleAddress = (article: Article) => `${docsAddress()}/${article}`
