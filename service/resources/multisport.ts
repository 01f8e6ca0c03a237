import { done, forOwners, refuse, takes, type Routes } from '../calls'
import { multisport } from '../demo/multisport'
import { checkInAndTell } from '../desk'
import { registerVisit } from '../multisport'
import { newId } from '../time'
import { isInGym } from '../visits'

const CONNECT = 'api/v2/owner/multisport/connect'
const VISITS = 'api/v2/owner/multisport/visits'
const CANCELABLE_SECONDS = 15 * 60

const secondsLeft = ({ timeStamp }: { timeStamp: string }) =>
  Math.floor(CANCELABLE_SECONDS - (Date.now() - new Date(timeStamp).getTime()) / 1000)

export default {
  [`GET ${CONNECT}`]: forOwners(({ gym }) => multisport(gym).connection || {}),
  [`PUT ${CONNECT}`]: takes(
    `multisport_token_connect_facility_account_uuid! multisport_token_connect_facility_client_id!
    multisport_token_connect_facility_client_secret! multisport_token_connect_partner_client_id!
    multisport_token_connect_partner_client_secret!`,
    forOwners(({ gym, body }) => {
      const facility = 'multisport_token_connect_facility'
      const partner = 'multisport_token_connect_partner'
      const uuid = body[`${facility}_account_uuid`]
      if (!/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(uuid))
        refuse({ [`${facility}_account_uuid`]: ['MultiSport knows no such account.'] })
      multisport(gym).connection = {
        [facility]: {
          id: newId(),
          account_uuid: uuid,
          client_id: body[`${facility}_client_id`],
          client_secret: body[`${facility}_client_secret`],
        },
        [partner]: {
          id: newId(),
          client_id: body[`${partner}_client_id`],
          client_secret: body[`${partner}_client_secret`],
        },
      }
      return done()
    }),
  ),
  [`DELETE ${CONNECT}`]: forOwners(({ gym }) => {
    multisport(gym).connection = false
    return done('Deleted')
  }),

  'GET api/v2/owner/multisport/services': ({ gym }) => {
    const { connection, services } = multisport(gym)
    return connection ? { services } : {}
  },

  [`GET ${VISITS}/last5`]: ({ gym }) => ({ last_5_visits: multisport(gym).visits.slice(0, 5) }),
  [`GET ${VISITS}/cancelable`]: ({ gym }) => ({
    cancelable_visits: multisport(gym)
      .visits.map((visit) => ({ ...visit, secondsLeft: secondsLeft(visit) }))
      .filter((visit) => visit.secondsLeft > 0),
  }),

  'GET api/v2/owner/multisport/card/:number/check': ({ gym, params }) => {
    const client = gym.clients.find(({ multisport_card }) => multisport_card === params.number)
    return client ? { client: { id: client.id, user: { name: client.user.name, email: client.user.email } } } : {}
  },

  [`POST ${VISITS}/register`]: takes('barcode service_uuid', ({ service, gym, body }) => {
    const { visitUUID } = registerVisit(gym, body.barcode, body.service_uuid)
    const client = gym.clients.find(({ multisport_card }) => multisport_card === body.barcode)
    if (!client || isInGym(client)) return { status: 'attendance_action' }
    checkInAndTell(service, gym, client, { multisport_visit_uuid: visitUUID })
    if (gym.settings.multisport_auto_beep_out) checkInAndTell(service, gym, client, { method: 'automatic' })
    return { status: 'attendance_successful' }
  }),

  [`DELETE ${VISITS}/:uuid`]: ({ gym, params }) => {
    const { visits } = multisport(gym)
    const index = visits.findIndex(({ visitUUID }) => visitUUID === params.uuid)
    if (index < 0 || secondsLeft(visits[index]!) <= 0) refuse({ visit: ['This visit can no longer be cancelled.'] })
    visits.splice(index, 1)
    return done('Cancelled')
  },
} satisfies Routes
