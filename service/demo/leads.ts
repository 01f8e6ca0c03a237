import { perService } from '../state'
import { at, pick } from '../time'

interface Lead {
  id: number
  name: string
  email: string | null
  phone_number: string | null
  lat: string | null
  lng: string | null
  note: string | null
  last_contact: string | null
  locale: string
  priority: number
  status: string
  tag: string
  web: string | null
  address: string | null
}

const places = [
  'Hedgehog Fitness',
  'Otter Factory',
  'Walrus Sauna',
  'Badger Ring',
  'Dormouse Arena',
  'Heron Pilates',
  'Weasel Salsa',
  'Beaver Box',
  'Lynx Fitness',
  'Newt Wellness',
  'Mole Dojo',
]
const cities = ['Bratislava', 'Nitra', 'Brno', 'Ostrava', 'Banská Bystrica', 'Poprad', 'Praha', 'Olomouc']
const statuses = ['created', 'registered', 'handling', 'idle', 'irresponsive', 'forbidden']
const tags = ['fitness', 'fitness', 'wellness', 'fight-club', 'sport-center', 'yoga', 'dance-studio', 'other']

/** Gyms that may become customers. */
export const leads = perService((): Lead[] =>
  Array.from({ length: 64 }, (_, index) => {
    const city = cities[index % cities.length]!
    const name = `${places[index % places.length]} ${city}`
    const host = `${name
      .normalize('NFD')
      .replace(/[^a-z]/gi, '')
      .toLowerCase()}.example`
    return {
      id: index + 1,
      name,
      email: index % 9 ? `info@${host}` : null,
      lat: null,
      lng: null,
      phone_number: index % 4 ? `+421 920 ${300 + index} ${100 + index * 7}` : null,
      note:
        index % 5
          ? null
          : '<p>Uses a <strong>paper diary</strong>. Interested in card readers, ask again in spring.</p>',
      last_contact: index % 3 ? at(-index, '10:15') : null,
      locale: ['Brno', 'Ostrava', 'Praha', 'Olomouc'].includes(city) ? 'cs' : 'sk',
      priority: (index % 5) - 1,
      status: pick(statuses, index),
      tag: pick(tags, index + 40),
      web: index % 6 ? `http://${host}` : null,
      address: index % 7 ? `Hlavná ${index + 1}, ${city}` : null,
    }
  }),
)
