import { pictures } from '../attachments'
import { done, refuse, takes, type Routes } from '../calls'
import { COMPANY, companyOf, shipping } from '../companies'
import { calendars, reservables } from '../demo/bookables'
import { file, find, remove } from '../lists'
import { perGym } from '../state'
import { day, newId } from '../time'
import { isInGym } from '../visits'

interface Document {
  id: number
  name: string
  type: string
  content: Uint8Array<ArrayBuffer>
}
const documents = perGym((): Document[] => [
  {
    id: 1,
    name: 'House rules.txt',
    type: 'event_document',
    content: new TextEncoder().encode('Bring a towel and clean shoes.\n'),
  },
])

export default {
  'GET api/v2/manager/sidebar/info': ({ gym }) => ({
    reservables: reservables(gym),
    calendars: calendars(gym),
    opened_receipts: gym.receipts.length,
    clients_in_gym: gym.clients.filter(isInGym).length,
    today_clients_birthday: gym.clients
      .filter(({ user }) => user.born_at?.slice(5) === day().slice(5))
      .map(({ id, user }) => ({ id, user })),
    critical_products_count: gym.products.filter(({ stock_alarm, sum }) => stock_alarm !== null && sum <= stock_alarm)
      .length,
  }),

  'GET api/v2/owner/billing-information/company/': ({ gym }) => ({ company: gym.profile.company }),
  'GET api/v2/owner/billing-information/company/shipping': ({ gym }) => shipping(gym),
  'PUT api/v2/owner/billing-information/company/': takes(COMPANY, ({ gym, body }) => {
    gym.profile.company = companyOf(body)
    return done()
  }),
  'PUT api/v2/owner/billing-information/company/shipping': takes(COMPANY, ({ gym, body }) => {
    shipping(gym).company = companyOf(body)
    return done()
  }),
  'PUT api/v2/owner/gym/invoicing-information': takes(COMPANY, ({ gym, body }) => {
    gym.profile.company = companyOf(body)
    return done()
  }),

  'GET api/v2/owner/presentation/photos': ({ gym }) => ({ photos: pictures(gym, 'presentation_photos') }),

  'GET api/v2/owner/affiliate-partners': () => ({
    affiliate_partners: [
      { name: 'Walrus Boulders Žilina', approved: 1 },
      { name: 'Heron Yoga Trnava', approved: 0 },
    ],
  }),

  'PUT api/v2/owner/gym/coordinates': takes('lat lng', ({ gym, body }) => {
    if (Math.abs(body.lat) > 90 || Math.abs(body.lng) > 180) refuse({ lat: ['This is no place on Earth.'] })
    Object.assign(gym.profile, body)
    return done()
  }),

  'GET api/v2/owner/gym/documents': ({ gym }) => ({
    documents: documents(gym).map(({ id, name, type }) => ({ id, name, type })),
  }),
  'POST api/v2/owner/gym/documents': takes('document type', async ({ gym, body }) => {
    const { document, type } = body
    if (!(document instanceof File)) return refuse({ document: ['Choose a file.'] })
    documents(gym).push({
      id: newId(),
      name: document.name,
      type,
      content: new Uint8Array(await document.arrayBuffer()),
    })
    return done('Uploaded')
  }),
  'GET api/v2/owner/gym/documents/:id/download': ({ gym, params }) => {
    const { name, content } = find(documents(gym), params.id!)
    return file(name, content, 'application/octet-stream')
  },
  'DELETE api/v2/owner/gym/documents/:id': ({ gym, params }) => {
    remove(documents(gym), params.id!)
    return done('Deleted')
  },
} satisfies Routes
