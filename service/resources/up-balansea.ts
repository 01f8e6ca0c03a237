/*
 * Handles visitors who come with a UP Balansea card: a device registers, a card is checked, and
 * its entry waits until staff approve or reject it. The devices, waiting cards and listed entries
 * are kept per gym in `state`. An entry has to be registered before it can be decided, because
 * both decisions go through `decide`, which refuses a card that isn't waiting. Approval also lists
 * the entry, can link the card with a client, and checks that client in.
 */
import { done, refuse, takes, type Call, type Routes } from '../calls'
import { checkInAndTell } from '../desk'
import { find, remove } from '../lists'
import { perGym } from '../state'
import { minutesAgo, newId, now } from '../time'
import { isInGym } from '../visits'

const PATH = 'api/v2/manager/up-balansea'

const state = perGym(() => ({
  devices: [] as object[],
  /** The cards whose entry staff still have to accept or refuse. */
  waiting: new Set<string>(),
  entries: [
    { entry_id: 501, fullname: 'Radka Zelinková', service_name: 'Fitness', entry_time: minutesAgo(12) },
    { entry_id: 500, fullname: 'Bohumil Říha', service_name: 'Fitness and sauna', entry_time: minutesAgo(70) },
  ].map((entry) => ({ id: entry.entry_id, ...entry })),
}))

/**
 * Undefined for a card that no client holds. The link is made when an entry is approved with a
 * `client_id`, so the next check of that card finds the client.
 */
const holderOf = ({ gym, body }: Call) => gym.clients.find(({ up_balansea_card }) => up_balansea_card === body.token)

/** The codes of the demo's cards begin with "UPB-". */
function checkCard({ body }: Call) {
  if (!/^UPB-\d+$/.test(body.token)) refuse({ token: ['This card is not valid.'] })
}

/**
 * `delete` tells whether the card was in the set, so one step both tests and removes it. A second
 * decision on the same registration is therefore refused.
 */
function decide({ gym, body }: Call) {
  if (!state(gym).waiting.delete(body.token)) refuse({ token: ['No entry of this card waits for a decision.'] })
}

export default {
  [`GET ${PATH}`]: ({ gym }) => ({ devices: state(gym).devices }),

  [`POST ${PATH}/register-app`]: takes('uuid manufacturer model device_info', ({ gym, body }) => {
    state(gym).devices.push(body)
    return { app_token: `device-${newId()}` }
  }),

  [`POST ${PATH}/check`]: takes('token app_token?', (call) => {
    checkCard(call)
    return { client_id: holderOf(call)?.id ?? null }
  }),

  [`GET ${PATH}/visits/cancelable`]: ({ gym }) => ({ cancelable_visits: state(gym).entries }),

  [`POST ${PATH}/entries/register`]: takes('token app_token?', (call) => {
    checkCard(call)
    // In a set, a card that is read twice before the decision still waits only once.
    state(call.gym).waiting.add(call.body.token)
    const client = holderOf(call)
    return {
      ...(client && { client_id: client.id, client_name: client.user.name }),
      up_balansea_identifier: call.body.token,
      extra_payment: client ? 0 : 1.5,
    }
  }),

  [`POST ${PATH}/entries/approve`]: takes('token app_token? client_id up_balansea_identifier', (call) => {
    const { service, gym, body } = call
    // The client is looked up before `decide`, so that a lookup that throws leaves the card
    // waiting.
    const client = body.client_id ? find(gym.clients, body.client_id) : undefined
    decide(call)
    const id = newId()
    const fullname = client?.user.name ?? 'Guest of UP Balansea'
    state(gym).entries.unshift({ id, entry_id: id, fullname, service_name: 'Fitness', entry_time: now() })
    if (client && body.up_balansea_identifier) client.up_balansea_card = body.up_balansea_identifier
    // By now the entry is listed and the card linked. A guest without a client record, or a client
    // who is already inside, gets no check-in.
    if (!client || isInGym(client)) return { status: 'attendance_action' }
    checkInAndTell(service, gym, client, { up_balansea_visit_uuid: String(id) })
    return { status: 'attendance_successful' }
  }),

  [`POST ${PATH}/entries/reject`]: takes('token app_token?', (call) => {
    decide(call)
    return done()
  }),

  [`POST ${PATH}/entries/:id/cancel`]: takes('app_token?', ({ gym, params }) => {
    remove(state(gym).entries, params.id!)
    return done('Cancelled')
  }),
} satisfies Routes
