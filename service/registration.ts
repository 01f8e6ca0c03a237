import { checkEmail, done, refuse, type Call } from './calls'
import { sellTemplate } from './charging'
import type { Client } from './clients'
import { checkInAndTell } from './desk'
import type { Gym } from './gyms'
import { find } from './lists'
import { charge, setCredit } from './memberships'
import { readSheet } from './sheets'
import { newId, now } from './time'
import { log } from './timeline'

/** Finds a person who may be a client of another gym. */
export const findInAllGyms = ({ service }: Call, test: (client: Client) => boolean) =>
  service.gyms.flatMap(({ clients }) => clients).find(test)

export const CARD_OF_ANOTHER = 'Another client has this card.'

export function checkCard(gym: Gym, client: Client | null, { card_number, uuid }: Call['body']) {
  const others = gym.clients.filter((one) => one !== client)
  if (card_number && others.some((one) => one.card_number === card_number)) refuse({ card_number: [CARD_OF_ANOTHER] })
  if (uuid && others.some((one) => one.uuid === uuid)) refuse({ uuid: [CARD_OF_ANOTHER] })
}

export function checkClientEmail(gym: Gym, client: Client | null, email?: string | null) {
  if (email) checkEmail(email)
  if (email && gym.clients.some((one) => one !== client && one.user.email === email))
    refuse({ email: ['The gym has a client with this e-mail address.'] })
}

/** Stores the fields that a new client and a changed one have in common. */
export function writeClient(gym: Gym, client: Client, body: Call['body']) {
  const { name, gender, phone, born_at, city, country, street, postal_code, categories, note, ...fields } = body
  const address = [city, country, street, postal_code].some(Boolean) ? { city, country, street, postal_code } : null
  Object.assign(client.user, { name, gender, phone, born_at: born_at || null, address })
  client.categories = gym.categories.filter(({ id }) => categories.includes(id))
  Object.assign(client, fields, { note: note || null })
}

function createClient(email: string | null, card_number: string | null, uuid: string | null): Client {
  const id = newId()
  return {
    id,
    user: {
      id: id + 5000,
      name: '',
      email,
      username: email ? null : `member${id}`,
      gender: 'man',
      phone: null,
      born_at: null,
      address: null,
      image: null,
      profile_picture_public_path: null,
      tags: [],
      email_verified_at: null,
      email_permission: 0,
    },
    card_number,
    uuid: uuid || `kavoro-${id}`,
    pin: email ? null : newClientPin(),
    company: null,
    categories: [],
    multisport_card: null,
    up_balansea_card: null,
    door_access_cards: [],
    favourite_lockers: [],
    tickets: [],
    beeps: [],
    note: null,
    period_bypass: 0,
    geolocation_enabled: 1,
    reservation_priority: 0,
    signed_via_app: 0,
    accepted_terms_at: null,
    created_at: now(),
  }
}

export const newClientPin = () => String(Math.floor(100_000 + Math.random() * 900_000))

/** Makes somebody a client. If staff ask for it, they also get a membership and are checked in. */
export function register(call: Call) {
  const { service, gym, person, body } = call
  const { login_email, card_number, uuid, ticket, payment_method, ...rest } = body
  const { activates_at, dotypay_terminal_id, print_receipt, current, ...fields } = rest
  checkClientEmail(gym, null, login_email)
  checkCard(gym, null, body)
  const template = ticket && find(gym.templates, ticket)
  const client = createClient(login_email || null, card_number || null, uuid)
  const existing = login_email && findInAllGyms(call, ({ user }) => user.email === login_email)
  writeClient(gym, client, fields)
  if (existing) Object.assign(client.user, existing.user, { id: client.user.id })
  if (template) {
    const { name, expires_at } = sellTemplate(call, client, template, {
      paymentMethod: payment_method ?? 'cash',
      isPrinted: print_receipt,
      terminalId: dotypay_terminal_id,
      startsAt: activates_at,
    })
    log(gym, client.id, 'ticket:charge', { template_name: name, expires_at }, person)
  }
  gym.clients.unshift(client)
  if (current) checkInAndTell(service, gym, client, { method: 'manual' })
  return done('Created')
}

/** The sheet's columns are name, e-mail, phone, card number and the days that are left of a membership. */
export async function importClients({ gym, body }: Call) {
  const rows = body.document instanceof File ? await readSheet(body.document) : undefined
  if (!rows) return refuse({ document: ['Choose a spreadsheet of the type .xlsx.'] })
  const people = rows.filter(([name, email]) => name && (!email || email.includes('@')))
  const period = gym.templates.find(({ type }) => type === 'period')!
  for (const [name, email, phone, card, days] of people) {
    if (email && gym.clients.some(({ user }) => user.email === email)) continue
    const client = createClient(email || null, card || null, null)
    Object.assign(client.user, { name, phone: phone || null })
    if (Number(days)) setCredit(charge(gym, client, period), Number(days))
    gym.clients.unshift(client)
  }
  return done(`${people.length} rows read`)
}
