import { pictures } from '../attachments'
import { done, forOwners, publicCall, refuse, takes, type Call, type Routes } from '../calls'
import { lockPlatform } from '../demo/door-locks'
import { uploads } from '../demo/uploads'
import { ownGymRecord, type Gym } from '../gyms'
import { uploaded } from '../lists'
import { perGym } from '../state'
import { newId } from '../time'

const DOOR_LOCKS =
  'enable_beep_auto_door_unlock enable_manager_door_unlock enable_multiple_permit_door_unlock door_access_offset enable_door_access_cards_sync'
const SETTINGS = `currency enable_stripe_payments date_format time_format week_start inout ingym_visibility lockers
  lockers_full ignore_new_card rewards tax_payer mobile_beeps reservables events employees warehouse global_products
  dotypos_auto_print ean_quick_scan printing cash_register_round_decimals disable_client_products_auto_select sauna
  solarium door_access show_stock_status_during_sell auto_unbeep_hours multi_ticket_ease_selection multi_pause_ticket
  disable_remote_client_registration auto_select_credit_ticket_on_purchase manual_handle_non_ticket_receipts
  events_maximum_recurring_sign_in multisport_auto_beep_out enable_share_documents show_cash_return_helper
  auto_open_receipt_on_locker_occupy show_print_receipt_payment_methods events_mark_clients_as_present_deadline
  events_deduct_enters_from_ticket disable_empty_tickets enable_no_tickets beep_notification
  access_points_minutes_offset default_events_profit_percentage log_events_arrear period_bypass_default
  default_payment_methods lock_points kavoro_social_disabled kavoro_social_disable_promotions
  events_reminder_notification enable_comgate_payments clients_can_see_activity clients_can_see_purchases
  mandatory_client_fields enable_manager_door_unlock policies_link`

/** The forms get every value as text; the signed-in user gets switches as numbers. */
const asForm = (settings: Gym['settings']) =>
  Object.fromEntries(Object.entries(settings).map(([key, value]) => [key, String(value)]))

function change(gym: Gym, written: Record<string, unknown>) {
  for (const [key, value] of Object.entries(written)) {
    if (Array.isArray(value)) gym.settings[key] = JSON.stringify(value)
    else gym.settings[key] = typeof gym.settings[key] === 'number' ? Number(value) : value
  }
}

const openingHours = perGym(() =>
  [1, 2, 3, 4, 5, 6, 7].map((weekday) => ({
    day: weekday,
    ...(weekday < 6 ? { open: '06:00', close: '22:00' } : { open: '08:00', close: '20:00' }),
    description: null as string | null,
  })),
)

function cardDesign({ gym }: Call) {
  const design = uploads(gym).cardDesign
  return design && { id: design.id, uuid: design.uuid, public_path: design.public_path }
}

export default {
  'GET api/v2/owner/settings': forOwners((call) => ({
    settings: asForm(call.gym.settings),
    gym: ownGymRecord(call.gym),
    services: ['Fitness', 'Sauna', 'Group classes', 'Squash'].map((name, index) => ({ id: index + 1, name })),
    default_card_design: cardDesign(call),
    door_access_user: lockPlatform(call.gym).user,
    gym_presentation_photos: pictures(call.gym, 'gym_promotion'),
    opening_hours: openingHours(call.gym),
    stripe_billing_company: call.gym.profile.company,
  })),

  'PUT api/v2/owner/settings': takes(
    SETTINGS,
    forOwners(({ gym, body }) => {
      const { currency, enable_stripe_payments, ...settings } = body
      if (settings.policies_link && !URL.canParse(settings.policies_link))
        refuse({ policies_link: ['Enter a whole web address.'] })
      Object.assign(gym, { currency, enable_stripe_payments: Number(enable_stripe_payments) })
      change(gym, settings)
      return !gym.settings.lockers && gym.occupiedLockers.length
        ? Response.json(done(`${gym.occupiedLockers.length} lockers are still taken`), { status: 201 })
        : done()
    }),
  ),

  'PUT api/v2/owner/door-access-locks/settings': takes(
    DOOR_LOCKS,
    forOwners(({ gym, body }) => {
      change(gym, body)
      return done()
    }),
  ),

  'PUT api/v2/owner/gym/profile': takes(
    'name! website instagram facebook contact_phone contact_email address description primary_color services',
    ({ gym, body: { name, ...profile } }) => {
      gym.name = name
      Object.assign(gym.profile, profile)
      return done()
    },
  ),

  'PUT api/v2/owner/gym/profile/openinghours': takes('open close description', ({ gym, body }) => {
    openingHours(gym).forEach((hours, index) =>
      Object.assign(hours, {
        open: body.open[index],
        close: body.close[index],
        description: body.description[index],
      }),
    )
    return done()
  }),

  'POST api/v2/owner/settings/tablet/logo': takes('logo', ({ gym, body }) => {
    if (!/^image\/(png|gif|jpeg)$/.test(body.logo?.type)) refuse({ logo: ['Choose a PNG, GIF or JPEG picture.'] })
    uploads(gym).tabletLogo = body.logo
    gym.profile.tablet_logo_path = `logos/${newId()}`
    return done('Uploaded')
  }),
  'DELETE api/v2/owner/settings/tablet/logo': ({ gym }) => {
    uploads(gym).tabletLogo = null
    gym.profile.tablet_logo_path = null
    return done('Deleted')
  },
  'GET api/v2/gyms/:slug/tablet/logo': publicCall(({ service, params }) => {
    const gym = service.gyms.find(({ slug }) => slug === params.slug)
    const logo = gym && uploads(gym).tabletLogo
    return uploaded(logo)
  }),

  'GET api/v2/owner/settings/defaults/:gym/default_card_design': (call) => ({ attachment: cardDesign(call) }),
  'POST api/v2/owner/settings/defaults/default_card_design': takes('design', ({ gym, body }) => {
    if (body.design?.type !== 'application/pdf') refuse({ design: ['Choose a PDF file.'] })
    const uuid = crypto.randomUUID()
    uploads(gym).cardDesign = { id: newId(), uuid, public_path: `designs/${uuid}.pdf`, file: body.design }
    return done('Uploaded')
  }),
  'GET api/v2/attachments/:gym/:uuid': publicCall(({ service, params }) => {
    const gym = service.gyms.find(({ uuid }) => uuid === params.gym)
    const design = gym && uploads(gym).cardDesign
    return uploaded(design?.uuid === params.uuid ? design?.file : null)
  }),
} satisfies Routes
