import { day, minutesAgo, pick, random, timeOf } from './time'

export type TicketType = 'period' | 'enters' | 'credit'

/** A kind of membership that the gym sells. */
export interface Template {
  id: number
  name: string
  type: TicketType
  /** Days of a period, else the credit; -1 to -4 is an automatic validity. */
  credit: number
  /** What one entry costs of the credit. */
  cost: number
  price: number
  tax: number
  expiration_days: number
  is_hidden: number | null
  [field: string]: unknown
}

/** A membership that a client holds. */
export interface Ticket {
  id: number
  client_id: number
  gym_id: number
  name: string
  type: TicketType
  credit: number
  full_credit: number
  cost: number
  expires_at: string | null
  activates_at: string | null
  base_ticket_id: number | null
  shared_with: number | null
  [field: string]: unknown
}

export interface Category {
  id: number
  name: string
  hex_color: string
  priority: number
}

/** A client's way in or out. */
export interface Beep {
  id: number
  pip_id: number
  client_id: number
  inout: 'in' | 'out'
  status: 'active' | 'notActive' | 'productselect' | 'ticketselect' | 'sauna' | 'solarium'
  method: string
  created_at: string
  flags: string[]
  ticket_name: string | null
  locker_number: number | null
  locker_group: number | null
  locker_group_name: string | null
  products: object[]
  pip_link: number | null
}

export interface Client {
  id: number
  user: {
    id: number
    name: string
    email: string | null
    username: string | null
    gender: 'man' | 'woman'
    phone: string | null
    born_at: string | null
    address: { city: string; country: string; street: string; postal_code: string } | null
    image: string | null
    profile_picture_public_path: string | null
    tags: string[]
    email_verified_at: string | null
    email_permission: number
  }
  card_number: string | null
  uuid: string
  pin: string | null
  company: object | null
  categories: Category[]
  tickets: Ticket[]
  /** The newest first. */
  beeps: Beep[]
  note: string | null
  period_bypass: number
  geolocation_enabled: number
  reservation_priority: number
  signed_via_app: number
  accepted_terms_at: string | null
  created_at: string
  [field: string]: unknown
}

export const createTemplates = (): Template[] => {
  const rows: [name: string, type: TicketType, credit: number, cost: number, price: number, expires: number][] = [
    ['Annual membership', 'period', 365, 0, 349, 0],
    ['Monthly membership', 'period', 30, 0, 39, 0],
    ['Morning membership', 'period', 30, 0, 29, 0],
    ['Ten-entry pass', 'enters', 10, 1, 45, 90],
    ['Single entry', 'enters', 1, 1, 6, 1],
    ['Credit 50 EUR', 'credit', 50, 5, 50, 365],
    ['Student month', 'period', 30, 0, 32, 0],
  ]
  return rows.map(([name, type, credit, cost, price, expiration_days], index) => ({
    ...{ id: index + 1, name, type, credit, cost, price, expiration_days },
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

/** A ticket in one of the states that reception meets: holding, ending soon, run out, negative. */
export function issueTicket(id: number, client_id: number, gym_id: number, template: Template, used = 0): Ticket {
  const { name, type, credit, cost } = template
  const days = type === 'period' ? credit - used : template.expiration_days - used
  return {
    ...{ id, client_id, gym_id, name, type, cost, full_credit: credit, base_ticket_id: template.id },
    credit: type === 'period' ? days : credit - used * cost,
    expires_at: template.expiration_days || type === 'period' ? day(days) : null,
    activates_at: null,
    shared_with: null,
  }
}

export function createClients(gymId: number, templates: Template[], categories: Category[]): Client[] {
  const names = [...men, ...women].sort(
    (a, b) => random(a.length + a.charCodeAt(0)) - random(b.length + b.charCodeAt(1)),
  )
  return Array.from({ length: gymId === 1 ? 120 : 25 }, (_, index): Client => {
    const id = gymId * 1000 + index + 1
    const name = names[index % names.length]!
    const email = index % 9 === 4 ? null : `${plain(name)}${index >= names.length ? index : ''}@mail.example`
    const template = pick(templates, id)
    const used = Math.floor(random(id + 5) * (template.type === 'period' ? template.credit + 12 : template.credit + 1))
    const born = new Date(1965 + Math.floor(random(id) * 42), Math.floor(random(id + 1) * 12), 1 + (id % 28))
    // Somebody has a birthday today.
    if (index % 40 === 7) born.setMonth(new Date().getMonth(), new Date().getDate())
    return {
      id,
      user: {
        id: id + 5000,
        name,
        email,
        username: email ? null : plain(name),
        gender: men.includes(name) ? 'man' : 'woman',
        phone: index % 5 ? `+421905${String(100_000 + index * 317)}` : null,
        born_at: index % 7 === 3 ? null : timeOf(born).slice(0, 10),
        address:
          index % 3 ? null : { city: 'Košice', country: 'SK', street: `Hlavná ${index + 1}`, postal_code: '040 01' },
        image: null,
        profile_picture_public_path: null,
        tags: [],
        email_verified_at: email && index % 4 ? `${day(-90)} 10:00:00` : null,
        email_permission: index % 6 ? 1 : 0,
      },
      card_number: index % 6 === 5 ? null : `0042${String(1000 + index)}`,
      uuid: index % 6 === 5 ? `mobile-${id}` : `04a2${id.toString(16).padStart(4, '0')}5e80`,
      pin: null,
      company: null,
      categories: index % 3 === 1 ? [pick(categories, id)] : [],
      tickets: index % 8 === 6 ? [] : [issueTicket(id * 10, id, gymId, template, used)],
      beeps: [],
      note: index % 11 === 2 ? 'Pays by invoice' : null,
      period_bypass: 0,
      geolocation_enabled: 1,
      reservation_priority: 0,
      signed_via_app: index % 6 === 5 ? 1 : 0,
      accepted_terms_at: index % 5 ? `${day(-60)} 09:00:00` : null,
      created_at: minutesAgo(60 * 24 * (index * 3 + 1)),
    }
  })
}
