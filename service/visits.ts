import type { Beep, Client, Ticket } from './clients'
import type { Gym, OccupiedLocker } from './gyms'
import { defaultGroup, freeNumbers, genderOf, releaseLocker, takeLocker } from './lockers'
import { day, newId, now } from './time'

/** Whether a membership lets its holder in: it has credit, hasn't run out and isn't paused. */
export const isValid = ({ credit, expires_at, activates_at }: Ticket) =>
  credit > 0 && (!expires_at || expires_at >= day()) && (!activates_at || activates_at < day())

export const isInGym = ({ beeps }: Client) => beeps[0]?.inout === 'in'

/** The check-in still waits for what only the desk can choose. */
export const isWaiting = ({ status }: Beep) => status !== 'active' && status !== 'notActive'

const templateOf = (gym: Gym, ticket?: Ticket) => gym.templates.find(({ id }) => id === ticket?.base_ticket_id)

/** The memberships that may let a client in: first the client's own, then those that others share. */
export const ticketsFor = (gym: Gym, { id, tickets }: Client) => [
  ...tickets,
  ...gym.clients.flatMap((other) => other.tickets.filter(({ shared_with }) => shared_with === id)),
]

/** The memberships to choose from; the gym may want credit to count only when there is nothing else. */
function usable(gym: Gym, client: Client) {
  const holding = ticketsFor(gym, client).filter(isValid)
  const others = holding.filter(({ type }) => type !== 'credit')
  return gym.settings.multi_ticket_ease_selection && others.length ? others : holding
}

/** Why somebody can't come in now. Everybody may leave. */
export function refusalOf(gym: Gym, client: Client): 'no_ticket' | 'inactive_ticket' | 'no_locker' | undefined {
  const { settings } = gym
  if (isInGym(client)) return undefined
  const tickets = ticketsFor(gym, client)
  if (!tickets.length && !settings.enable_no_tickets) return 'no_ticket'
  if (!tickets.some(isValid) && settings.disable_empty_tickets) return 'inactive_ticket'
  const group = defaultGroup(gym)
  const isFull = settings.lockers && group && !freeNumbers(gym, group, genderOf(client.user.gender)).length
  return isFull && settings.lockers_full === 'block' ? 'no_locker' : undefined
}

/** Takes the entry from the membership. */
export function pay(beep: Beep, ticket: Ticket, amount = ticket.cost) {
  if (ticket.type !== 'period') ticket.credit = Math.round((ticket.credit - amount) * 100) / 100
  beep.status = 'active'
  if (ticket.type === 'enters' && ticket.credit < ticket.cost) beep.flags.push('lastenter')
  if (ticket.credit < 0) beep.flags.push(`notpaid:${(-ticket.credit).toFixed(2)}`)
}

/** Lets a check-in go on with a membership, which may ask for a cabin or for products before it pays. */
export function goOnWithTicket(gym: Gym, beep: Beep, ticket: Ticket) {
  const template = templateOf(gym, ticket)
  Object.assign(beep, { entry_ticket_id: ticket.id, ticket_name: ticket.name })
  if (template?.show_manual) beep.flags.push('manual')
  if (template?.trigger) beep.status = template.trigger as 'sauna' | 'solarium'
  else if (template?.products_mandatory) beep.status = 'productselect'
  else pay(beep, ticket)
}

function enter(gym: Gym, client: Client, beep: Beep) {
  const tickets = usable(gym, client)
  const ticket = tickets[0] ?? client.tickets[0]
  if (beep.multisport_visit_uuid || beep.up_balansea_visit_uuid) beep.status = 'active'
  else if (tickets.length > 1) beep.status = 'ticketselect'
  else if (tickets.length) goOnWithTicket(gym, beep, ticket!)
  else if (ticket) Object.assign(beep, { entry_ticket_id: ticket.id, ticket_name: ticket.name })
  else beep.flags.push('noticket')
  if (beep.ticket_name === 'Morning membership' && beep.created_at.slice(11) > '12')
    beep.appliedRules.push({ name: 'Afternoon surcharge' })
  const visits = 1 + client.beeps.filter(({ inout }) => inout === 'in').length
  if (gym.settings.rewards && visits % 10 === 0) beep.rewards.push(`${visits} visits: a free espresso`)
  const group = gym.lockerGroups.find(({ id }) => id === templateOf(gym, ticket)?.locker_group_id)
  return takeLocker(gym, genderOf(client.user.gender), client.id, group)
}

function leave(gym: Gym, client: Client, beep: Beep) {
  const entry = client.beeps[0]!
  entry.pip_link = beep.pip_id
  if (isWaiting(entry)) entry.status = 'notActive'
  const { entry_ticket_id, ticket_name, multisport_visit_uuid, up_balansea_visit_uuid } = entry
  Object.assign(beep, { entry_ticket_id, ticket_name, multisport_visit_uuid, up_balansea_visit_uuid })
  Object.assign(beep, { pip_link: entry.pip_id, status: entry.status })
  beep.flags = entry.flags.filter((flag) => flag !== 'lastenter')
  const locker = gym.occupiedLockers.find(({ clientId }) => clientId === client.id)
  if (locker) releaseLocker(gym, locker)
  return locker
}

export const lockerFields = (gym: Gym, { number, group }: OccupiedLocker) => ({
  locker_number: number,
  locker_group: group,
  locker_group_name: gym.lockerGroups.find(({ id }) => id === group)?.name ?? null,
})

/**
 * Checks a client in, or out if inside: takes an entry from the membership, takes or frees a locker.
 * It tells nobody: the desk's `checkInAndTell` does.
 */
export function checkIn(gym: Gym, client: Client, known: Partial<Beep> = {}): Beep {
  const id = newId()
  const beep: Beep = {
    id,
    pip_id: id,
    client_id: client.id,
    method: 'reader',
    created_at: now(),
    inout: isInGym(client) ? 'out' : 'in',
    status: 'notActive',
    flags: [],
    products: [],
    entry_ticket_id: null,
    ticket_name: null,
    cabin: null,
    receipt_id: null,
    pip_link: null,
    appliedRules: [],
    rewards: [],
    multisport_visit_uuid: null,
    up_balansea_visit_uuid: null,
    locker_number: null,
    locker_group: null,
    locker_group_name: null,
    ...known,
  }
  const locker = beep.inout === 'in' ? enter(gym, client, beep) : leave(gym, client, beep)
  if (locker) Object.assign(beep, lockerFields(gym, locker))
  client.beeps.unshift(beep)
  return beep
}
