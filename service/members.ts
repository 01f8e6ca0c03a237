import type { Client } from './clients'
import { arrears } from './demo/arrears'
import { notesOf } from './demo/client-notes'
import type { Gym } from './gyms'
import { ownerOf } from './lockers'
import { sharedTickets, ticketRecord } from './memberships'
import { now } from './time'

/** A linked benefit card stands among the memberships. */
const benefitTicket = (gym: Gym, client: Client, name: string, mark: 'multisport' | 'up_balansea') => ({
  id: mark === 'multisport' ? -2 * client.id : -2 * client.id - 1,
  gym_id: gym.id,
  client_id: client.id,
  name,
  type: 'period',
  status: 'active',
  credit: 1,
  full_credit: 1,
  cost: 1,
  expires_at: null,
  activates_at: null,
  base_ticket_id: null,
  base: null,
  ticket_membership_id: null,
  recurring_payment: null,
  benefit_ticket: 1,
  [mark]: 1,
})

/** A client as lists and its own page read it. */
export function clientRecord(gym: Gym, client: Client) {
  const { beeps, tickets, user, company, multisport_card, up_balansea_card, ...fields } = client
  const own = tickets.map((ticket) => ticketRecord(gym, ticket))
  const locker = gym.occupiedLockers.find(({ clientId }) => clientId === client.id)
  return {
    ...fields,
    user_id: user.id,
    gym_id: gym.id,
    user: { ...user, address_id: user.address && user.id },
    company,
    company_id: company && client.id,
    tickets: own,
    tickets_with_foreign: [
      ...own,
      ...(multisport_card ? [benefitTicket(gym, client, 'MultiSport', 'multisport')] : []),
      ...(up_balansea_card ? [benefitTicket(gym, client, 'UP Balansea', 'up_balansea')] : []),
    ],
    shared_tickets: sharedTickets(gym, client.id),
    pips: beeps.slice(0, 5).map(({ id, inout, created_at }) => ({ id, inout, created_at })),
    locker: locker ? { number: locker.number, locker_group_id: locker.group, gender: ownerOf(locker) } : null,
    multisport_identifier_public: multisport_card,
    up_balansea_identifier_public: up_balansea_card,
    arrears_count: arrears(gym).filter(({ client_id, paid_at }) => client_id === client.id && !paid_at).length,
    notes_count: notesOf(gym, client.id).length,
  }
}

const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()

/** Whether a client is meant by a text: part of the name, e-mail address or card number, accents aside. */
export const matches = (text: string) => {
  const words = plain(text).split(' ').filter(Boolean)
  return ({ user, card_number }: Client) => {
    const all = plain([user.name, user.email ?? user.username, card_number].join(' '))
    return words.every((word) => all.includes(word))
  }
}

export const payArrear = (arrear: { paid_at: string | null }, isPaid = true) => (arrear.paid_at = isPaid ? now() : null)
