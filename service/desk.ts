import type { Beep, Client } from './demo/clients'
import type { Gym } from './demo/gyms'
import type { Service } from './server'

/** A check-in as the desk reads it, in lists, in its detail and as a push. */
export function beepRecord(gym: Gym, beep: Beep) {
  const client = gym.clients.find(({ id }) => id === beep.client_id)
  return {
    ...beep,
    user: client && {
      id: client.id,
      user_id: client.user.id,
      name: client.user.name,
      image: client.user.image,
      profile_picture_public_path: client.user.profile_picture_public_path,
      gender: client.user.gender,
    },
    categories: client?.categories ?? [],
    appliedRules: [],
    rewards: [],
    notes: client?.note ? [client.note] : [],
    note: null,
    foreign_ticket: null,
    shared_ticket: null,
    multisport_visit_uuid: null,
    up_balansea_visit_uuid: null,
    receipt: null,
  }
}

/** Tells everybody who works in the gym of a check-in. */
export function pushCheckIn(service: Service, gym: Gym, client: Client, beep: Beep) {
  const ticket = client.tickets.find(({ name }) => name === beep.ticket_name)
  service.pushToGym(gym.id, 'PipNotification', {
    ...beepRecord(gym, beep),
    show_small_notification: true,
    ticket: ticket && { type: ticket.type, credit: ticket.credit, fullCredit: ticket.full_credit },
  })
}
