import { giveOwner, gymsOf, openGym } from '../../back-office'
import { checkEmail, done, publicCall, refuse, takes, type Call, type Routes } from '../../calls'
import { franchises, marksOf } from '../../demo/back-office'
import { posts } from '../../demo/posts'
import { uploads } from '../../demo/uploads'
import { gymRecord, type Gym } from '../../gyms'
import { find, uploaded } from '../../lists'
import { now } from '../../time'

const PATH = 'api/v2/admin/gyms'
const PROFILE = `slug address public_locale! company_name identification_number vat_id tax_id city country street
  postal_code gym_logo lat lng type kavoroed stripe_account_id enable_stripe_payments finished_stripe_onboarding note
  maximum_upload_size affiliate_uuid currency! external_ratings[]? tablets_count? cards_available? invoices_link?`
const NEW_GYM = `franchise_id? name! email ${PROFILE}`
const GYM = `franchise_id? name! google_place_ids[]? ${PROFILE}`

function adminGymRecord(gym: Gym) {
  const { clients } = gym
  const design = uploads(gym).cardDesign
  return {
    ...gymRecord(gym),
    ...marksOf(gym),
    default_attachments: design ? [design] : [],
    clients_count: clients.length,
    clients_with_cards_count: clients.filter(({ card_number }) => card_number).length,
    public_clients_count: clients.filter(({ accepted_terms_at }) => accepted_terms_at).length,
    tickets_count: gym.templates.length,
    charged_tickets_count: clients.reduce((sum, { tickets }) => sum + tickets.length, 0),
    social_posts_count: posts(gym).length,
    social_post_stories_count: posts(gym).filter(({ type }) => type === 'story').length,
  }
}

/** A form holds texts only. */
const isOn = (text: string) => (['1', 'true'].includes(text) ? 1 : 0)
const orNull = (text: string) => text || null
const slugOf = (name: string) =>
  name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')

function check({ service, body }: Call, gym?: Gym) {
  const slug = slugOf(body.slug || body.name)
  if (gymsOf(service).some((other) => other !== gym && other.slug === slug)) refuse({ slug: ['This slug is taken.'] })
  return slug
}

function write(gym: Gym, slug: string, body: Call['body']) {
  const { name, public_locale: locale, currency, franchise_id, city, country, street, postal_code } = body
  Object.assign(gym, { name, slug, locale, currency, enable_stripe_payments: isOn(body.enable_stripe_payments) })
  if (franchise_id) gym.franchise_id = Number(franchise_id)
  const { company_name, identification_number, vat_id, tax_id } = body
  Object.assign(gym.profile, {
    address: orNull(body.address),
    lat: orNull(body.lat),
    lng: orNull(body.lng),
    company: company_name
      ? {
          company_name,
          identification_number,
          vat_id,
          tax_id,
          note: null,
          address: { city, country, street, postal_code },
        }
      : null,
    affiliate_uuid: orNull(body.affiliate_uuid),
    external_ratings: body['external_ratings[]'] ?? [],
    stripe_account_id: orNull(body.stripe_account_id),
    finished_stripe_onboarding: isOn(body.finished_stripe_onboarding),
  })
  if (body.invoices_link !== undefined) gym.profile.invoices_link = orNull(body.invoices_link)

  const marks = marksOf(gym)
  const { tablets_count = marks.tablets_count, cards_available = marks.cards_available } = body
  Object.assign(marks, {
    type: body.type,
    kavoroed: isOn(body.kavoroed),
    note: orNull(body.note),
    maximum_upload_size: orNull(body.maximum_upload_size),
    google_place_ids: body['google_place_ids[]'] ?? [],
    tablets_count: Number(tablets_count),
    cards_available: Number(cards_available),
  })
  if (!body.gym_logo) return
  uploads(gym).logo = body.gym_logo
  gym.profile.image = String(Date.now())
}

const gymOf = ({ service, params }: Call) => find(gymsOf(service), params.id!)

export default {
  [`GET ${PATH}`]: ({ service, query }) => ({
    gyms: gymsOf(service)
      .map(adminGymRecord)
      .filter(
        ({ type, kavoroed, deleted_at }) =>
          type === query.get('type') &&
          (kavoroed || query.get('kavoroed') === '0') &&
          Boolean(deleted_at) === (query.get('only_trashed') === '1'),
      ),
    franchises: franchises(service),
  }),

  [`POST ${PATH}`]: takes(NEW_GYM, (call) => {
    const { service, body } = call
    const slug = check(call)
    checkEmail(body.email)
    const gym = openGym(service, { name: body.name, slug })
    write(gym, slug, body)
    giveOwner(service, gym, body.email)
    return done('Created')
  }),

  [`POST ${PATH}/:id/update`]: takes(GYM, (call) => {
    const gym = gymOf(call)
    write(gym, check(call, gym), call.body)
    return done()
  }),

  [`DELETE ${PATH}/:id`]: (call) => {
    marksOf(gymOf(call)).deleted_at = now()
    return done('Deleted')
  },

  [`POST ${PATH}/:id/emails-resend/:kind`]: (call) => {
    const { service, params } = call
    const gym = gymOf(call)
    if (params.kind !== 'referral-emails') refuse({ kind: ['There are no such e-mails.'] }, 404)
    if (marksOf(gym).type !== 'external') refuse({ id: ['Only external gyms get referral e-mails.'] })
    service.mails.push(`${service.url}/login?${new URLSearchParams({ affiliate: gym.uuid })}`)
    return done('Sent')
  },

  [`POST ${PATH}/:id/gym-owner/assign`]: takes('email', (call) => {
    checkEmail(call.body.email)
    giveOwner(call.service, gymOf(call), call.body.email)
    return done('Created')
  }),

  'GET api/v1/gyms/image/:slug': publicCall(({ service, params }) => {
    const gym = service.gyms.find(({ slug }) => slug === params.slug)
    const logo = gym && uploads(gym).logo
    return uploaded(logo)
  }),
} satisfies Routes
