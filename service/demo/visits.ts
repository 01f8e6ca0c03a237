import type { Beep, Client, Ticket } from './clients'
import type { Gym, OccupiedLocker } from './gyms'
import { day, minutesAgo, newId, random, timeOf } from './time'

/** Whether a membership lets its holder in: it has credit, hasn't run out and isn't paused. */
export const holds = ({ credit, expires_at, activates_at }: Ticket) =>
  credit > 0 && (!expires_at || expires_at >= day()) && (!activates_at || activates_at < day())

export const isInGym = ({ beeps }: Client) => beeps[0]?.inout === 'in'

const genderOf = ({ user }: Client) => (user.gender === 'man' ? 'men' : 'women')

function takeLocker(gym: Gym, client: Client): OccupiedLocker | undefined {
  const gender = genderOf(client)
  const group = gym.lockerGroups[0]
  if (!gym.settings.lockers || !group) return undefined
  const taken = new Set(gym.occupiedLockers.filter((one) => one.gender === gender).map(({ number }) => number))
  const number = Array.from({ length: group[gender] }, (_, index) => index + 1).find((free) => !taken.has(free))
  if (!number) return undefined
  const locker = { group: group.id, gender, number, clientId: client.id } as const
  gym.occupiedLockers.push(locker)
  return locker
}

const freeLocker = (gym: Gym, client: Client) => {
  const index = gym.occupiedLockers.findIndex(({ clientId }) => clientId === client.id)
  return index < 0 ? undefined : gym.occupiedLockers.splice(index, 1)[0]
}

/**
 * Checks a client in, or out if inside: takes an entry from the membership, takes or frees a locker.
 * `pushCheckIn` tells everybody at the desk.
 */
export function checkIn(gym: Gym, client: Client, method = 'reader', created_at = timeOf(new Date())): Beep {
  const former = client.beeps[0]
  const comesIn = !isInGym(client)
  const ticket = client.tickets.find(holds) ?? client.tickets[0]
  const isActive = Boolean(ticket && holds(ticket))
  if (comesIn && isActive && ticket!.type !== 'period') ticket!.credit -= ticket!.cost
  const locker = comesIn ? takeLocker(gym, client) : freeLocker(gym, client)
  const id = newId()
  const beep: Beep = {
    ...{ id, pip_id: id, client_id: client.id, method, created_at },
    inout: comesIn ? 'in' : 'out',
    status: isActive ? 'active' : 'notActive',
    flags: ticket ? [] : ['noticket'],
    ticket_name: ticket?.name ?? null,
    locker_number: locker?.number ?? null,
    locker_group: locker?.group ?? null,
    locker_group_name: gym.lockerGroups.find((group) => group.id === locker?.group)?.name ?? null,
    products: [],
    pip_link: comesIn ? null : (former?.pip_id ?? null),
  }
  client.beeps.unshift(beep)
  return beep
}

/** Two months of visits, with the usual evening crowd still inside. */
export function seedVisits(gym: Gym) {
  gym.clients.forEach((client, index) => {
    const credits = client.tickets.map(({ credit }) => credit)
    for (let back = 60; back > 0; back--) {
      if (random(client.id * 7 + back) > 0.22) continue
      const start = new Date(`${day(-back)}T${String(7 + (index % 13)).padStart(2, '0')}:${10 + (back % 45)}:00`)
      checkIn(gym, client, 'reader', timeOf(start))
      checkIn(gym, client, 'reader', timeOf(new Date(start.getTime() + (50 + (index % 40)) * 60_000)))
    }
    client.tickets.forEach((ticket, position) => (ticket.credit = credits[position]!))
  })
  const inside = gym.clients.filter((_, index) => index % 5 === 1)
  inside.forEach((client, index) => checkIn(gym, client, 'reader', minutesAgo((inside.length - index) * 4)))
}
