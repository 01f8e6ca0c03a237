import type { OfflineClient } from '@/store/backup'
import type { Ticket } from '@/store/client-tickets'
import type { FoundClient } from '@/store/clients'

/** Somebody who may come to the desk during an outage. */
export interface Person {
  id: number
  name: string
  email: string | null
  username?: string | null
  /** Memberships and card. The copy has them only for clients whose membership is valid. */
  client?: OfflineClient
}

/** The copy may be older than the end of a membership. */
const atDay =
  (today: string) =>
  (ticket: Ticket): Ticket => {
    if (!ticket.expires_at || ticket.expires_at.slice(0, 10) >= today) return ticket
    return ticket.type === 'period' ? { ...ticket, status: 'empty', credit: 0 } : { ...ticket, status: 'inactive' }
  }

export function peopleOf(
  clients: OfflineClient[],
  all: (FoundClient & { email: string | null })[],
  today: string,
): Person[] {
  const known = new Set(clients.map(({ id }) => id))
  return [
    ...clients.map((client) => ({
      id: client.id,
      name: client.user.name,
      email: client.user.email,
      username: client.user.username,
      client: {
        ...client,
        tickets_with_foreign: client.tickets_with_foreign.map(atDay(today)),
        shared_tickets: (client.shared_tickets ?? []).map(atDay(today)), // members of long standing may lack the list
      },
    })),
    ...all.filter(({ id }) => !known.has(id)),
  ]
}
