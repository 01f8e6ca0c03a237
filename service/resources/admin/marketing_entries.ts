import { done, refuse, takes, type Call, type Routes } from '../../calls'
import { leads } from '../../demo/leads'
import { file, find, remove } from '../../lists'
import { csv } from '../../sales'
import { newId, now } from '../../time'

const PATH = 'api/v2/admin/marketing-entries'
const FILTER = 'locale? tags statuses'
const KEYS = 'name! email phone_number lat lng note last_contact locale priority status tag web address'

const select = ({ service, body: { locale, tags, statuses } }: Call) =>
  leads(service).filter(
    (lead) =>
      (!locale || lead.locale === locale) &&
      (!tags.length || tags.includes(lead.tag)) &&
      (!statuses.length || statuses.includes(lead.status)),
  )

/** The client sends whether somebody was contacted just now. The time of the contact is stored. */
function fieldsFrom({ last_contact, ...lead }: Call['body']) {
  if (typeof last_contact !== 'boolean') refuse({ last_contact: ['This is yes or no.'] })
  return last_contact ? { ...lead, last_contact: now() } : lead
}

export default {
  [`POST ${PATH}/list`]: takes(FILTER, (call) => ({ marketing_entries: select(call) })),

  [`POST ${PATH}/export`]: takes(FILTER, (call) => {
    const rows = select(call).map(({ name, email, phone_number, status, tag, locale, web, address }) => ({
      name,
      email,
      phone_number,
      status,
      tag,
      locale,
      web,
      address,
    }))
    return file('gyms.csv', csv(rows))
  }),

  [`POST ${PATH}`]: takes(KEYS, ({ service, body }) => {
    leads(service).unshift({ id: newId(), last_contact: null, ...fieldsFrom(body) })
    return done('Created')
  }),

  [`PUT ${PATH}/:id`]: takes(KEYS, ({ service, params, body }) => {
    Object.assign(find(leads(service), params.id!), fieldsFrom(body))
    return done()
  }),

  [`DELETE ${PATH}/:id`]: ({ service, params }) => {
    remove(leads(service), params.id!)
    return done('Deleted')
  },
} satisfies Routes
