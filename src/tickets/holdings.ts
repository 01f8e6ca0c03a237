import { formatDate } from '@/core/formats'
import { checkShown } from '@/core/shown'
import { hasJustChanged } from '@/platform/http'
import { t, type TextKey } from '@/platform/texts'
import { useRoot } from '@/store'
import type { Ticket } from '@/store/client-tickets'
import { useClients, type Client } from '@/store/clients'
import { leftText } from './credit'

/** Everything that a client can use: first the client's own, then what others share. */
export const ticketsOf = ({ tickets_with_foreign, shared_tickets }: Client) => [
  ...tickets_with_foreign,
  ...shared_tickets,
]

export const lastDayText = ({ expires_at }: Ticket) => `${t('last_day_of_validity')} ${formatDate(expires_at) || '-'}`

/** What staff see of a ticket. The days that are left of a period are fewer each morning, so only its last one counts. */
export const ticketWords = (ticket: Ticket) => [
  ticket.name,
  ...(ticket.type === 'period' ? [] : [leftText(ticket).join(' ')]),
  lastDayText(ticket),
]

/** Whether somebody has changed here, right before, what a client holds. A benefit card stands among the tickets. */
export const hasJustChangedTickets = (clientId: number) =>
  ['tickets/', 'multisport-card', 'up-balansea-card'].some((part) => hasJustChanged(`clients/${clientId}/${part}`))

/**
 * Stops the press that changes a ticket or takes it away, when a colleague has changed it since it was `shown`. That
 * becomes what it is now, so that a second press goes through.
 */
export async function checkTicket(
  clientId: number,
  shown: { value: Ticket },
  words = ticketWords,
  isOwn = hasJustChangedTickets(clientId),
) {
  let ticket: Ticket | undefined = shown.value
  await checkShown(
    () => ticket && (isOwn ? [] : words(ticket)),
    async () => {
      const { tickets_with_foreign } = (await useClients().getClient([clientId])).data.client
      ticket = tickets_with_foreign.find(({ id }) => id === shown.value.id)
      shown.value = ticket ?? shown.value
    },
  )
}

/** Used up or past its last day. A paused one is neither. */
export const isOver = ({ status, activates_at }: Ticket) =>
  status === 'empty' || (status === 'inactive' && !activates_at)

/**
 * The ticket that a list shows, since clients keep their old ones beside a new one. A ticket that is valid today comes
 * before one that is paused or begins later.
 */
export const leadingTicket = ({ tickets_with_foreign: tickets }: Client) => {
  const usable = tickets.filter((ticket) => !isOver(ticket))
  return usable.find(({ activates_at }) => !activates_at) ?? usable[0] ?? tickets[0]
}

/** Says in one line what a client holds. */
export function holdingsText(client: Client): TextKey {
  if (ticketsOf(client).every(isOver)) return 'client_does_not_have_charged_ticket'
  const { gym_id, tickets_with_foreign } = client
  const own = tickets_with_foreign.filter((ticket) => ticket.gym_id === gym_id)
  if (own.length) return own.length > 1 ? 'client_has_multiple_tickets' : 'client_has_charged_ticket'
  return tickets_with_foreign.length ? 'client_has_franchise_ticket' : 'client_has_shared_ticket'
}

/** Another gym of the franchise has sold it. */
export const isForeign = ({ gym_id }: Ticket) => gym_id !== useRoot().myGym?.id

/** Staff of this gym may change it. A benefit card only looks like a ticket. */
export const isOwn = (ticket: Ticket) => !isForeign(ticket) && !ticket.pivot && !ticket.benefit_ticket

/** A ticket that is paid in instalments can only be charged again once it has run out. */
export const canCharge = ({ ticket_membership_id, credit }: Ticket) => !ticket_membership_id || Number(credit) < 1
