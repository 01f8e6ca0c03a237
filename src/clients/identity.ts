import { formatDate, formatMoney } from '@/core/formats'
import { counted, t } from '@/platform/texts'
import type { Client, ClientUser } from '@/store/clients'
import { creditState, entriesOf } from '@/tickets/credit'
import man from './pictures/man.svg'
import woman from './pictures/woman.svg'

type Gendered = { gender: ClientUser['gender'] | null }
/** A drawn man or woman, for clients without a photo. As `data-stand-in` it replaces a photo that can't be fetched. */
export const standInOf = ({ gender }: Gendered) => (gender === 'woman' ? woman : man)
export const pictureOf = (user: Pick<ClientUser, 'profile_picture_public_path'> & Gendered) =>
  user.profile_picture_public_path || standInOf(user)

/** Somebody who works here: hidden from staff who aren't owners. */
export const isAdministrative = ({ user }: Pick<Client, 'user'>) => user.tags?.includes('administrative') ?? false

/** A chip id that the service made up, since there is no card. */
export const isMadeUp = (uuid: string | null) => Boolean(uuid?.includes('kavoro-'))
export const isPhone = (uuid: string | null) => Boolean(uuid?.includes('mobile-'))
/** The chip of a real card, which opens doors. */
export const isCard = (uuid: string | null) => Boolean(uuid) && !isMadeUp(uuid) && !isPhone(uuid)

/** What staff see of a client's card: its number, and the chip that opens the doors. */
export const cardWords = ({ card_number, uuid }: Client) => [
  `${t('card_number')} ${[...new Set([card_number, isCard(uuid) && uuid])].filter(Boolean).join(', ') || '-'}`,
]

/** How much is left of a membership: what decides whether somebody may come in. */
export function membershipState({
  activates_at,
  credit,
  full_credit,
}: Pick<Client['tickets_with_foreign'][number], 'activates_at' | 'credit' | 'full_credit'>) {
  return activates_at ? 'waiting' : creditState(credit, full_credit)
}

/** Until when a membership is valid, or what is left of it: "until 31.01.2027", "6 entries", "40.00 €". */
export function whatRemains(ticket: Client['tickets_with_foreign'][number]) {
  const { type, credit, expires_at } = ticket
  if (type === 'enters') return counted(entriesOf(ticket, credit), 'entries')
  if (type === 'credit') return formatMoney(credit)
  return expires_at ? `${t('until')} ${formatDate(expires_at)}` : ''
}
