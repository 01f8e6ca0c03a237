import type { AdminGym } from '@/store/admin/gyms'

/** Whether a switch is on. The service may store it as a text, as it came from a form. */
export const isOn = (mark: unknown) => Boolean(mark) && mark !== 'false' && mark !== '0'

/** How many member cards are left to give out; nothing where none were delivered. */
export const cardsLeft = ({ cards_available, clients_with_cards_count }: AdminGym) =>
  Number(cards_available) ? Number(cards_available) - clients_with_cards_count : undefined

/** How urgently the gym needs new cards. */
export function cardsWarning(gym: AdminGym) {
  const left = cardsLeft(gym)
  if (left === undefined || left >= 40) return undefined
  return left < 20 ? 'error' : 'warning'
}

export interface Sign {
  icon: string
  text: string
  /** Without a colour the icon is grey. */
  color?: 'success' | 'warning'
  count?: number
}
const green = (has: unknown) => (has ? 'success' : undefined)

/** How far a gym is set up. */
export function setupOf(gym: AdminGym): Sign[] {
  const { google_place_ids: places, stripe_account_id: account, tablets_count } = gym
  const takesStripe = isOn(gym.enable_stripe_payments)
  return [
    {
      icon: 'mdi-map-marker',
      text: places ? `Google Places ${places.length}x` : 'Google Places',
      color: places?.length ? 'success' : 'warning',
    },
    { icon: 'mdi-crown-outline', text: 'Franšíza', color: green(gym.franchise_id) },
    { icon: 'mdi-map-marker-distance', text: 'Súradnice', color: green(gym.lat && gym.lng) },
    {
      icon: 'mdi-contactless-payment',
      text: account ? `Stripe ${account}` : 'Stripe',
      color: takesStripe ? (isOn(gym.finished_stripe_onboarding) ? 'success' : 'warning') : undefined,
    },
    { icon: 'mdi-card-account-mail-outline', text: 'Predvolený design', color: green(gym.default_attachments.length) },
    { icon: 'mdi-cellphone-nfc', text: 'Počet tabletov', count: Number(tablets_count) || undefined },
  ]
}

/** What the folded part of a gym's card holds. */
export const detailsOf = ({ company, address, invoices_link, note }: AdminGym): Sign[] => [
  { icon: 'mdi-office-building', text: 'Spoločnosť', color: green(company) },
  { icon: 'mdi-map-marker', text: 'Adresa', color: green(address) },
  { icon: 'mdi-currency-eur', text: 'Fakturácia', color: green(invoices_link) },
  { icon: 'mdi-comment-processing', text: 'Poznámka', color: green(note) },
]

/** What a search looks through: the texts and numbers of the gym's own record. */
export const searchedIn = (gym: AdminGym) =>
  Object.values(gym)
    .filter((value) => typeof value === 'string' || typeof value === 'number')
    .join('\n')
