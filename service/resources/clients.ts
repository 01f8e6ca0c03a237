import { achievementsOf } from '../achievements'
import { done, refuse, takes, type Call, type Routes } from '../calls'
import { statsOf } from '../client-statistics'
import type { Client } from '../clients'
import { COMPANY, companyOf } from '../companies'
import type { OccupiedLocker } from '../gyms'
import { find, page, remove } from '../lists'
import { clientRecord, matches } from '../members'
import {
  CARD_OF_ANOTHER,
  checkCard,
  checkClientEmail,
  importClients,
  findInAllGyms,
  newClientPin,
  register,
  writeClient,
} from '../registration'
import { inGymByCard, lockersByCard } from '../special-cards'
import { day } from '../time'
import { log, timeline } from '../timeline'
import { checkIn, isInGym } from '../visits'

const PERSON = 'name! gender phone born_at? city country street postal_code period_bypass geolocation_enabled'

const clientOf = ({ gym, params }: Call) => find(gym.clients, params.id!)
const briefly = ({ id, user }: Client) => ({ id, name: user.name, email: user.email })

const sorts: Record<string, (client: Client) => string> = {
  'users.name': ({ user }) => user.name,
  created_at: ({ created_at }) => created_at,
}

function filter({ gym, query, body }: Call) {
  const { ticket_filter_type, ticket_filter, categories } = body
  const field = ticket_filter_type === 'type' ? 'type' : 'base_ticket_id'
  const found = gym.clients
    .filter(matches(query.get('search') ?? ''))
    .filter(({ tickets }) => !ticket_filter.length || tickets.some((ticket) => ticket_filter.includes(ticket[field])))
    .filter((client) => !categories.length || client.categories.some(({ id }) => categories.includes(id)))
  const key = sorts[query.get('sort_by') ?? '']
  if (key) found.sort((a, b) => key(a).localeCompare(key(b), 'sk'))
  if (key && query.get('sort_desc')) found.reverse()
  const { data, total } = page(found, query.get('page'), query.get('items_per_page'))
  return { clients: { data: data.map((client) => clientRecord(gym, client)), total } }
}

/** A benefit card belongs to one client only. */
function benefitCard(field: 'multisport_card' | 'up_balansea_card', path: string, keys: string) {
  const number = ({ body }: Call) => String(body.card_number ?? body.token ?? '')
  return {
    [`POST api/v2/manager/clients/:id/${path}`]: takes(keys, (call) => {
      const client = clientOf(call)
      if (call.gym.clients.some((one) => one !== client && one[field] === number(call)))
        refuse({ card_number: [CARD_OF_ANOTHER] })
      client[field] = number(call)
      return done()
    }),
    [`DELETE api/v2/manager/clients/:id/${path}`]: (call: Call) => {
      clientOf(call)[field] = null
      return done('Deleted')
    },
  } as Routes
}

const notLinked = () => refuse({ card_number: ['This card is not linked to the client.'] })
const hasCard = ({ uuid }: Client) => !/kavoro-|mobile-/.test(uuid)

export default {
  // ---- Finding clients ----

  'POST api/v2/manager/clients/filter': takes('ticket_filter_type ticket_filter categories', filter),

  'GET api/v2/manager/clients/search': ({ gym, query }) => {
    const found = gym.clients.filter(matches(query.get('query') ?? ''))
    // An unknown UP Balansea card can only belong to a client who has none linked yet.
    const isFree = query.get('filter') === 'up_balansea_identifier'
    return found
      .filter(({ up_balansea_card }) => !isFree || !up_balansea_card)
      .slice(0, 20)
      .map(briefly)
  },

  'GET api/v2/manager/clients/all': ({ gym }) => ({ clients: gym.clients.map(briefly) }),

  'GET api/v2/manager/clients/filter/ingym': ({ gym }) => {
    const present = gym.clients.filter(isInGym)
    const within = (cabin: 'sauna' | 'solarium' | null) =>
      present
        .filter(({ beeps }) => beeps[0]!.cabin === cabin)
        .map(({ id, user, beeps }) => ({
          id,
          user: {
            id: user.id,
            name: user.name,
            image: user.image,
            profile_picture_public_path: user.profile_picture_public_path,
          },
          pips: beeps.slice(0, 5).map(({ inout, created_at }) => ({ inout, created_at })),
        }))
    const guests = lockersByCard(gym)
    const isNobodys = (locker: OccupiedLocker) => locker.clientId === null && !guests.includes(locker)
    return {
      clients: within(null),
      clients_sauna: within('sauna'),
      clients_solarium: within('solarium'),
      lockers_occupied: gym.lockerGroups
        .map(({ id, name }) => ({
          name,
          lockers_count: gym.occupiedLockers.filter((one) => one.group === id && isNobodys(one)).length,
        }))
        .filter(({ lockers_count }) => lockers_count),
      special_cards: inGymByCard(gym),
    }
  },

  'GET api/v2/owner/clients/stats/basic': ({ gym }) => ({
    stats: Array.from(
      { length: 15 },
      (_, index) => gym.clients.filter(({ created_at }) => created_at.slice(0, 10) <= day(index - 14)).length,
    ),
  }),

  // ---- Somebody who may be known already ----

  'POST api/v2/manager/clients/email/check': takes('email', (call) => {
    const found = findInAllGyms(call, ({ user }) => user.email === call.body.email)
    return { client: found ? { user: { name: found.user.name }, uuid: found.uuid } : null }
  }),

  'POST api/v2/manager/clients/uuid/check': takes('uuid', ({ gym, body }) => {
    const client = gym.clients.find(({ uuid, card_number }) => [uuid, card_number].includes(body.uuid))
    if (!client) return refuse({ uuid: ['No client has this card.'] }, 404)
    const { id, user, beeps } = client
    return { client: { id, user: { name: user.name } }, beeps: beeps.slice(0, 5) }
  }),

  'POST api/v2/manager/clients/name/franchise/check': takes('name', ({ service, gym, body }) => ({
    clients: service.gyms
      .filter((one) => one !== gym && gym.franchise_id && one.franchise_id === gym.franchise_id)
      .flatMap(({ clients }) => clients.filter(matches(body.name)))
      .slice(0, 10)
      .map(({ user, card_number, uuid }) => ({ user: { name: user.name, email: user.email }, card_number, uuid })),
  })),

  // ---- One client ----

  'GET api/v2/manager/clients/:id': (call) => {
    const client = clientOf(call)
    return {
      client: clientRecord(call.gym, client),
      beeps: client.beeps.slice(0, 5).map(({ products, ...beep }) => ({
        ...beep,
        paid: beep.status === 'active',
        data: { products },
      })),
      ...achievementsOf(client),
    }
  },

  'POST api/v2/manager/clients/:id/stats': takes('date_from date_to', (call) =>
    statsOf(call.gym, clientOf(call), call.body.date_from, call.body.date_to),
  ),

  'GET api/v2/manager/clients/:id/activity': (call) => ({
    activities: page(timeline(call.gym, [clientOf(call)]), call.query.get('page')),
  }),

  'POST api/v2/manager/clients': takes(
    `${PERSON} login_email card_number uuid ticket activates_at? current reservation_priority note payment_method dotypay_terminal_id categories print_receipt`,
    register,
  ),

  'PUT api/v2/manager/clients/:id': takes(`${PERSON} email reservation_priority note categories`, (call) => {
    const client = clientOf(call)
    const { email, ...rest } = call.body
    checkClientEmail(call.gym, client, email)
    writeClient(call.gym, client, rest)
    if (email !== client.user.email) Object.assign(client.user, { email: email || null, email_verified_at: null })
    return done()
  }),

  'PUT api/v2/manager/clients/:id/company': takes(COMPANY, (call) => {
    clientOf(call).company = companyOf(call.body)
    return done()
  }),

  'DELETE api/v2/manager/clients/:id/profile-picture': (call) => {
    Object.assign(clientOf(call).user, { image: null, profile_picture_public_path: null })
    return done('Deleted')
  },

  'POST api/v2/manager/clients/:id/reset-pin': (call) => {
    clientOf(call).pin = newClientPin()
    return done()
  },

  'DELETE api/v2/owner/clients/:id': ({ gym, params }) => {
    const client = find(gym.clients, params.id!)
    if (isInGym(client)) checkIn(gym, client)
    remove(gym.clients, client.id)
    return done('Deleted')
  },

  'POST api/v2/manager/clients/import': takes('document', importClients),

  // ---- Cards ----

  'POST api/v2/manager/clients/:id/card': takes('card_number uuid', (call) => {
    const client = clientOf(call)
    const { card_number, uuid } = call.body
    checkCard(call.gym, client, call.body)
    const from = client.card_number ?? client.uuid
    Object.assign(client, { card_number: card_number || null, uuid: uuid || client.uuid })
    log(call.gym, client.id, 'card:change', { from, to: card_number || client.uuid }, call.person)
    return done()
  }),
  'DELETE api/v2/manager/clients/:id/card/': (call) => {
    const client = clientOf(call)
    Object.assign(client, { card_number: null, uuid: `kavoro-${client.id}`, door_access_cards: [] })
    return done('Deleted')
  },
  'DELETE api/v2/manager/clients/:id/card/number': (call) => {
    clientOf(call).card_number = null
    return done('Deleted')
  },

  ...benefitCard('multisport_card', 'multisport-card', 'card_number!'),
  'GET api/v2/manager/clients/:id/multisport-card/:number': (call) =>
    clientOf(call).multisport_card === call.params.number ? done() : notLinked(),

  ...benefitCard('up_balansea_card', 'up-balansea-card', 'token! app_token?'),
  'POST api/v2/manager/clients/:id/up-balansea-card/check': takes('token app_token?', (call) =>
    clientOf(call).up_balansea_card === call.body.token ? done() : notLinked(),
  ),

  // ---- Doors and lockers ----

  'POST api/v2/manager/clients/:id/sync-door-access': (call) => {
    const client = clientOf(call)
    if (!hasCard(client)) refuse({ uuid: ['The client has no card.'] })
    client.door_access_cards = [{ uuid: client.uuid }]
    return done()
  },
  'DELETE api/v2/manager/clients/:id/unsync-door-access': (call) => {
    clientOf(call).door_access_cards = []
    return done('Deleted')
  },

  'GET api/v2/manager/clients/:id/lockers/favourite-available': ({ gym }) => ({
    lockers: gym.lockerGroups.map(({ id, name, men, women, men_reserved, women_reserved }) => ({
      id,
      name,
      men,
      women,
      men_reserved,
      women_reserved,
    })),
  }),
  'POST api/v2/manager/clients/:id/lockers/preferred/:group': takes('primary_locker? secondary_locker', (call) => {
    const client = clientOf(call)
    const { id } = find(call.gym.lockerGroups, call.params.group!)
    const { primary_locker = null, secondary_locker } = call.body
    client.favourite_lockers = client.favourite_lockers.filter(({ locker_group_id }) => locker_group_id !== id)
    if (primary_locker) client.favourite_lockers.push({ locker_group_id: id, primary_locker, secondary_locker })
    return done()
  }),
} satisfies Routes
