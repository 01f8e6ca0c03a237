import type { OfflineClient } from '@/store/backup'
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

export function peopleOf(clients: OfflineClient[], all: (FoundClient & { email: string | null })[]): Person[] {
  const known = new Set(clients.map(({ id }) => id))
  return [
    ...clients.map((client) => ({
      id: client.id,
      name: client.user.name,
      email: client.user.email,
      username: client.user.username,
      client,
    })),
    ...all.filter(({ id }) => !known.has(id)),
  ]
}
