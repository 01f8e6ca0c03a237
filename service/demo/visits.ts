import type { Beep, Client, Template } from '../clients'
import type { Gym } from '../gyms'
import { perGym } from '../state'
import { day, minutesAgo, newId, now, pick, random, timeOf } from '../time'
import { checkIn, isValid, isInGym, isWaiting, pay } from '../visits'
import { issueTicket } from './clients'

/** Members who ask in their app to be let in. */
export const beepRequests = perGym(({ clients }) =>
  clients
    .filter((client) => !isInGym(client) && client.tickets.some(isValid))
    .slice(2, 4)
    .map(({ id, user }, index) => ({
      id: newId(),
      requestable: { id, user: { name: user.name } },
      created_at: minutesAgo(1 + index * 2),
    })),
)

/** Visits of people who aren't clients. */
export const otherVisits = perGym(() =>
  Array.from({ length: 90 }, (_, index) => ({
    gender: pick(['men', 'women'] as const, index),
    created_at: `${day(-Math.floor(index / 3))} ${String(9 + Math.floor(random(index) * 10)).padStart(2, '0')}:20:00`,
  })).filter(({ created_at }) => created_at < now()),
)

const methods = ['reader', 'reader', 'reader', 'lockpoint', 'mobile', 'manual', 'automatic']

/** A visit of the past, for which staff have already made all choices. */
function settled(gym: Gym, client: Client, known: Partial<Beep>) {
  const beep = checkIn(gym, client, known)
  const ticket = client.tickets.find(isValid)
  if (!isWaiting(beep) || !ticket) return
  Object.assign(beep, { entry_ticket_id: ticket.id, ticket_name: ticket.name })
  pay(beep, ticket)
}

/** Marks the visits of clients whose employer pays by a benefit card. */
const benefitVisit = ({ multisport_card, up_balansea_card }: Client, time: number): Partial<Beep> => ({
  multisport_visit_uuid: multisport_card && `${multisport_card}-${time}`,
  up_balansea_visit_uuid: up_balansea_card && `${up_balansea_card}-${time}`,
})

/** On how many of ten days a client comes: most come now and then, some on most days. */
const regularity = [0.5, 1, 1.5, 2, 6]

/** How busy each weekday is, beginning with Sunday. */
const weekdays = [0.6, 1.4, 1.2, 1.3, 1.1, 0.8, 0.6]

/** When people come: most of them after work. */
const hours = [7, 8, 9, 10, 12, 14, 16, 17, 17, 18, 18, 18, 19]

/** The visits of all clients are made in the order of time, or two people would get the same locker at once. */
function seedHistory(gym: Gym) {
  const credits = new Map(gym.clients.map((client) => [client, client.tickets.map(({ credit }) => credit)]))
  const passages = gym.clients.flatMap((client, index) =>
    Array.from({ length: 60 }, (_, count) => 60 - count)
      .filter((back) => {
        const likelihood = pick(regularity, client.id) * weekdays[new Date(`${day(-back)}T12:00`).getDay()]!
        return random(client.id * 7 + back) * 10 <= likelihood
      })
      .flatMap((back) => {
        const hour = String(pick(hours, index + back)).padStart(2, '0')
        const start = new Date(`${day(-back)}T${hour}:${10 + ((index * 7 + back) % 45)}:00`).getTime()
        const method = pick(methods, client.id + back)
        return [start, start + (50 + (index % 40)) * 60_000].map((time) => ({ client, method, time }))
      }),
  )
  passages.sort((one, other) => one.time - other.time)
  for (const { client, method, time } of passages) {
    settled(gym, client, { method, created_at: timeOf(new Date(time)), ...benefitVisit(client, time) })
    if (!isInGym(client)) client.tickets.forEach((ticket, index) => (ticket.credit = credits.get(client)![index]!))
  }
}

/** Members whose check-in waits for a choice: of each kind one who has just come, and one who is yet to come. */
function seedChoices(gym: Gym) {
  const like = (type: Template['type'], change: Partial<Template>) => {
    const template = { ...gym.templates.find((one) => one.type === type)!, ...change }
    gym.templates.push(template as Template)
    return template as Template
  }
  const choices = [
    [like('enters', { id: 21, name: 'Sauna ten-entry pass', trigger: 'sauna' })],
    [like('enters', { id: 22, name: 'Solarium pass', trigger: 'solarium' })],
    [like('credit', { id: 23, name: 'Bar credit', products_mandatory: 1 })],
    gym.templates.filter(({ id }) => id === 2 || id === 4),
  ]
  const outside = gym.clients.filter((client) => !isInGym(client)).slice(-2 * choices.length)
  outside.forEach((client, index) => {
    client.tickets = choices[index >> 1]!.map((template, position) =>
      issueTicket(client.id * 10 + position, client.id, gym.id, template, 2),
    )
    if (index % 2) checkIn(gym, client, { created_at: minutesAgo(9 - index) })
  })
}

/** Two months of visits, with the usual evening crowd still inside. */
export function seedVisits(gym: Gym) {
  seedHistory(gym)
  const inside = gym.clients.filter((_, index) => index % 5 === 1)
  inside.forEach((client, index) => settled(gym, client, { created_at: minutesAgo((inside.length - index) * 4 + 8) }))
  seedChoices(gym)
}
