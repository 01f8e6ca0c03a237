import { wholeCredit, type Category, type Client, type Template, type Ticket, type TicketType } from '../clients'
import { day, minutesAgo, pick, random, timeOf } from '../time'

export const createTemplates = (): Template[] => {
  const rows: [name: string, type: TicketType, credit: number, cost: number, price: number, expires: number][] = [
    ['Annual membership', 'period', 365, 1, 349, 0],
    ['Monthly membership', 'period', 30, 1, 39, 0],
    ['Morning membership', 'period', 30, 1, 29, 0],
    ['Ten-entry pass', 'enters', 10, 4.5, 45, 90],
    ['Single entry', 'enters', 1, 6, 6, 1],
    ['Credit 50 EUR', 'credit', 50, 5, 50, 365],
    ['Student month', 'period', 30, 1, 32, 0],
  ]
  return rows.map(([name, type, credit, cost, price, expiration_days], index) => ({
    id: index + 1,
    name,
    type,
    credit,
    cost,
    price,
    expiration_days,
    tax: 20,
    is_hidden: null,
  }))
}

export const createCategories = (): Category[] => [
  { id: 1, name: 'VIP', hex_color: '#6A1B9A', priority: 2 },
  { id: 2, name: 'Student', hex_color: '#1565C0', priority: 1 },
  { id: 3, name: 'Senior', hex_color: '#FFD54F', priority: 1 },
  { id: 4, name: 'Multipass', hex_color: '#00695C', priority: 0 },
]

const men = ['Peter Baláž', 'Oliver Bennett', 'Ľubomír Šťastný', 'Tomáš Kráľovič', 'Marek Polák', 'Daniel Országh']
  .concat(['Ján Kováč', 'Michal Horváth', 'Lukáš Novák', 'Jakub Tóth', 'Filip Gajdoš', 'Andrej Benko'])
  .concat(['Róbert Žák', 'Pavol Ďurica', 'Viktor Sýkora', 'Adam Mráz', 'Juraj Hruška', 'Karol Čierny'])
const women = ['Natália Vargová', 'Žaneta Ďurišová', 'Katarína Hudáková', 'Emily Carter', 'Jozefína Adamcová']
  .concat(['Lucia Oravcová', 'Simona Bartošová', 'Monika Kučerová', 'Eva Šimková', 'Zuzana Lišková'])
  .concat(['Petra Vlčková', 'Barbora Holá', 'Veronika Ťažká', 'Hana Malá', 'Dominika Urbanová', 'Ivana Poláková'])

const plain = (name: string) =>
  name
    .normalize('NFD')
    .replace(/[^\w ]/g, '')
    .toLowerCase()
    .replaceAll(' ', '.')

/** A ticket of which `used` days or entries are gone, so that it may end soon, have run out or be overdrawn. */
export function issueTicket(id: number, client_id: number, gym_id: number, template: Template, used = 0): Ticket {
  const { name, type, cost } = template
  const credit = wholeCredit(template)
  const days = type === 'period' ? credit - used : template.expiration_days - used
  return {
    id,
    client_id,
    gym_id,
    name,
    type,
    cost,
    full_credit: credit,
    base_ticket_id: template.id,
    credit: type === 'period' ? Math.max(0, days) : credit - used * cost,
    expires_at: template.expiration_days || type === 'period' ? day(days - 1) : null, // today counts
    activates_at: null,
    shared_with: null,
  }
}

/** What a client holds: nothing, one ticket or more; some are paused, shared or another gym's. */
function createTickets(index: number, clientId: number, gymId: number, templates: Template[]): Ticket[] {
  if (index % 8 === 6) return []
  const template = pick(templates, clientId)
  const { type, credit, cost } = template
  const most = { period: credit + 12, enters: credit + 1, credit: credit / cost + 2 }[type]
  const ticket = issueTicket(clientId * 10, clientId, gymId, template, Math.floor(random(clientId + 5) * most))
  const kind = index % 24
  if (kind === 2 && ticket.credit > 0 && type === 'period')
    Object.assign(ticket, { activates_at: day(9), expires_at: day(9 + ticket.credit) })
  if (kind === 9) ticket.shared_with = clientId + 1
  const second = { 15: templates.find((one) => one.type === 'credit'), 5: templates[1] }[kind]
  if (!second) return [ticket]
  return [ticket, issueTicket(clientId * 10 + 1, clientId, kind === 5 ? 3 - gymId : gymId, second, 3)]
}

const uuidOf = (clientId: number) => `04a2${clientId.toString(16).padStart(4, '0')}5e80`

const companyOf = (name: string) => ({
  company_name: `${name.split(' ')[1]} & partners s.r.o.`,
  identification_number: '33333333',
  vat_id: null,
  tax_id: '2000000003',
  note: null,
  address: { city: 'Košice', country: 'SK', street: 'Hlavná 9', postal_code: '040 01' },
})

export function createClients(gymId: number, templates: Template[], categories: Category[]): Client[] {
  const names = [...men, ...women].sort(
    (a, b) => random(a.length + a.charCodeAt(0)) - random(b.length + b.charCodeAt(1)),
  )
  const today = new Date()
  return Array.from({ length: gymId === 1 ? 120 : 25 }, (_, index): Client => {
    const id = gymId * 1000 + index + 1
    const name = names[index % names.length]!
    const email = index % 9 === 4 ? null : `${plain(name)}${index >= names.length ? index : ''}@mail.example`
    const born =
      index % 40 === 7
        ? new Date(1984, today.getMonth(), today.getDate()) // a birthday today; 1984 also has a 29 February
        : new Date(1965 + Math.floor(random(id) * 42), Math.floor(random(id + 1) * 12), 1 + (id % 28))
    return {
      id,
      user: {
        id: id + 5000,
        name,
        email,
        username: email ? null : plain(name),
        gender: men.includes(name) ? 'man' : 'woman',
        phone: index % 5 ? `+421920${String(100_000 + index * 317)}` : null,
        born_at: index % 7 === 3 ? null : timeOf(born).slice(0, 10),
        address:
          index % 3 ? null : { city: 'Košice', country: 'SK', street: `Hlavná ${index + 1}`, postal_code: '040 01' },
        image: null,
        // Two in three have a picture.
        profile_picture_public_path:
          index % 3 ? `/api/v1/user/${id * 2}/picture/${men.includes(name) ? 'man' : 'woman'}` : null,
        tags: { 3: ['administrative'], 11: ['permanent_block'] }[index] ?? [],
        email_verified_at: email && index % 4 ? `${day(-90)} 10:00:00` : null,
        email_permission: index % 6 ? 1 : 0,
      },
      card_number: index % 6 === 5 ? null : `0042${String(1000 + index)}`,
      uuid: index % 6 === 5 ? `mobile-${id}` : uuidOf(id),
      pin: index === 8 ? '482913' : null,
      company: index % 30 === 6 ? companyOf(name) : null,
      multisport_card: index % 24 === 20 ? `8${4_100_200 + index}` : null,
      up_balansea_card: index % 24 === 4 ? `UPB-${7000 + index}` : null,
      door_access_cards: index % 6 === 1 ? [{ uuid: uuidOf(id) }] : [],
      favourite_lockers:
        index % 9 === 1
          ? [{ locker_group_id: gymId * 10, primary_locker: 7 + (index % 20), secondary_locker: null }]
          : [],
      categories: index % 3 === 1 ? [pick(categories, id)] : [],
      tickets: createTickets(index, id, gymId, templates),
      beeps: [],
      note: index % 11 === 2 ? 'Pays by invoice' : null,
      period_bypass: 0,
      geolocation_enabled: 1,
      reservation_priority: 0,
      signed_via_app: index % 6 === 5 ? 1 : 0,
      accepted_terms_at: index % 5 ? `${day(-60)} 09:00:00` : null,
      created_at: minutesAgo(60 * 24 * Math.round(1 + index * 3 + index ** 2 / 20)), // more each year
    }
  })
}
