import { done, publicCall, refuse, takes, type Call, type Routes } from '../calls'
import { cabins } from '../demo/cabins'
import { beepRequests, otherVisits } from '../demo/visits'
import { beepRecord, beepsOf, checkInAndTell, findWaiting, pushCheckIn, readCard, whyNot } from '../desk'
import type { Gym } from '../gyms'
import { find } from '../lists'
import { sell, ticketOf } from '../till'
import { now } from '../time'
import { goOnWithTicket, isValid, pay, ticketsFor } from '../visits'

const readers = publicCall(({ service, params }) => {
  const gym = service.gyms.find(({ uuid }) => uuid === params.gym) ?? refuse({ gym: ['This gym is unknown.'] }, 404)
  readCard(service, gym, params.card!, params.method)
  return done('Read')
})

function chooseTicket({ service, gym, body }: Call) {
  const { client, beep } = findWaiting(gym, body.pip)
  const ticket = find(ticketsFor(gym, client), body.ticket)
  if (!isValid(ticket)) return { success: false, status_text: `${ticket.name} can't be used now.` }
  goOnWithTicket(gym, beep, ticket)
  pushCheckIn(service, gym, client, beep, false)
  return { success: true }
}

/** The minutes are paid by the membership's credit, or put on the client's account. */
function chooseCabin({ service, gym, body }: Call, kind: 'sauna' | 'solarium') {
  const { client, beep } = findWaiting(gym, body.pip)
  const cabin = find(cabins(gym)[kind], body[kind])
  const minutes = Number(body.minutes)
  if (!(minutes > 0)) refuse({ minutes: ['The number of minutes is required.'] })
  const ticket = ticketOf(gym, beep.entry_ticket_id)
  if (body.asproduct === 'on' && ticket) pay(beep, ticket)
  else {
    beep.products.push({ id: kind === 'sauna' ? 10 : 11, name: cabin.name, count: minutes, price: 0.7, discount: 0 })
    beep.status = 'active'
  }
  beep.cabin = kind
  pushCheckIn(service, gym, client, beep, false)
  return done()
}

const beep = (gym: Gym, id: string) =>
  gym.clients.flatMap(({ beeps }) => beeps).find((one) => one.id === Number(id)) ??
  refuse({ id: ['This check-in no longer exists.'] }, 404)

export default {
  'POST api/v1/reader/pip/:gym/:card': readers,
  'POST api/v1/reader/pip/:gym/:card/:method': readers,

  'GET api/v2/manager/beep/history/:date': ({ gym, params }) => ({
    beeps: beepsOf(gym, ({ created_at }) => created_at.startsWith(params.date!)).map((one) => beepRecord(gym, one)),
  }),

  'GET api/v2/manager/beep/:id': ({ gym, params }) => ({ beep: beepRecord(gym, beep(gym, params.id!)) }),

  'GET api/v2/manager/beep/manual/:client': ({ service, gym, params }) => {
    const client = find(gym.clients, params.client!)
    const reason = whyNot(service, gym, client)
    if (reason) return { success: false, pip_status_text: reason }
    checkInAndTell(service, gym, client, { method: 'manual' })
    return { success: true }
  },

  'POST api/v2/manager/beep/requests/handle': takes('approve client_id', ({ service, gym, body }) => {
    const index = beepRequests(gym).findIndex(({ requestable }) => requestable.id === body.client_id)
    if (index < 0) refuse({ client_id: ['This request is no longer valid.'] })
    const client = find(gym.clients, body.client_id)
    const reason = body.approve && whyNot(service, gym, client)
    if (reason) refuse({ client_id: [reason] })
    const [beep_request] = beepRequests(gym).splice(index, 1)
    service.pushToGym(gym.id, 'BeepRequestNotification', { action: 'remove', beep_request })
    if (body.approve) checkInAndTell(service, gym, client, { method: 'mobile' })
    return done()
  }),

  'POST api/v2/manager/beep/process': takes('pip ticket? sauna? solarium? minutes? asproduct?', (call) => {
    if (call.body.ticket) return chooseTicket(call)
    return chooseCabin(call, call.body.sauna ? 'sauna' : 'solarium')
  }),

  'POST api/v2/manager/beep/nonclient/attendance': takes('gender products', ({ gym, person, body }) => {
    if (body.gender !== 'men' && body.gender !== 'women') refuse({ gender: ['The gender is unknown.'] })
    if (body.products.length) sell(gym, person, { lines: body.products, paymentMethod: 'cash' })
    otherVisits(gym).push({ gender: body.gender, created_at: now() })
    return done()
  }),
} satisfies Routes
