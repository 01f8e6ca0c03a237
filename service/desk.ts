import { addToAccount, clientReceipt, closeAccount, openReceipt, payerOf } from './accounts'
import { refuse, type Service } from './calls'
import type { Beep, Client } from './clients'
import { specialCards, type SpecialCard } from './demo/special-cards'
import { beepRequests } from './demo/visits'
import type { Gym } from './gyms'
import { newestFirst } from './lists'
import { logAccess } from './lock-points'
import { releaseLocker, takeLocker } from './lockers'
import { counted } from './memberships'
import { currentEntry, letIn, letOut } from './special-cards'
import { chargeDefaultTerminal } from './terminals'
import { ticketOf } from './till'
import { day } from './time'
import { checkIn, isInGym, isWaiting, pay, refusalOf } from './visits'

/** A check-in as the desk reads it, in lists, in its detail and as a push. */
export function beepRecord(gym: Gym, beep: Beep) {
  const client = gym.clients.find(({ id }) => id === beep.client_id)
  const account = gym.receipts.find(({ id }) => id === beep.receipt_id)
  const ticket = ticketOf(gym, beep.entry_ticket_id)
  return {
    ...beep,
    user: client && {
      id: client.id,
      user_id: client.user.id,
      name: client.user.name,
      image: client.user.image,
      profile_picture_public_path: client.user.profile_picture_public_path,
      gender: client.user.gender,
      birthday: client.user.born_at?.slice(5) === day().slice(5),
    },
    categories: client?.categories ?? [],
    products: beep.products.length ? beep.products : null,
    receipt: account ? { id: account.id, products: account.products } : null,
    notes: client?.note ? [client.note] : [],
    note: null,
    foreign_ticket: null,
    shared_ticket: ticket && ticket.client_id !== beep.client_id ? 1 : null,
  }
}

/** The check-ins of a gym, the newest first. */
export const beepsOf = (gym: Gym, isWanted: (beep: Beep) => boolean) =>
  gym.clients.flatMap(({ beeps }) => beeps.filter(isWanted)).sort((a, b) => newestFirst(a, b) || b.id - a.id)

/** Tells everybody who works in the gym of a check-in. A later change of it is shown without being announced. */
export function pushCheckIn(service: Service, gym: Gym, client: Client, beep: Beep, isNew = true) {
  const ticket = ticketOf(gym, beep.entry_ticket_id)
  const left = ticket && counted(ticket)
  service.pushToGym(gym.id, 'PipNotification', {
    ...beepRecord(gym, beep),
    show_small_notification: isNew,
    ticket: left && { type: ticket!.type, credit: left.credit, fullCredit: left.full_credit },
  })
}

/** What was taken during the visit is paid on the way out; or it stays open, in gyms where staff close accounts. */
function settle(service: Service, gym: Gym, client: Client, account: Beep) {
  const open = clientReceipt(gym, client.id)
  if (payerOf(client, account) || !gym.settings.manual_handle_non_ticket_receipts) {
    const order = closeAccount(gym, { id: 0, name: 'Automatic check-out' }, account, { clientId: client.id })
    chargeDefaultTerminal(service, gym, order)
  } else if (open) addToAccount(open, account.products.splice(0))
  else openReceipt(gym, 'client', client.id)
}

/** Removes the request of a client who asked in the app to be let in, and is inside now. */
function withdrawRequest(gym: Gym, client: Client) {
  const requests = beepRequests(gym)
  const index = requests.findIndex(({ requestable }) => requestable.id === client.id)
  if (index >= 0) requests.splice(index, 1)
}

/** Checks a client in, or out if inside, and tells the desk. */
export function checkInAndTell(service: Service, gym: Gym, client: Client, known: Partial<Beep> = {}): Beep {
  const visit = isInGym(client) ? client.beeps[0]! : undefined
  const products = visit ? [...visit.products] : []
  const paysByCredit = Boolean(payerOf(client, visit))
  if (visit && products.length) settle(service, gym, client, visit)

  const beep = checkIn(gym, client, known)
  withdrawRequest(gym, client)
  if (visit) Object.assign(beep, { products, receipt_id: clientReceipt(gym, client.id)?.id ?? null })
  if (products.length && !paysByCredit) beep.flags.push('products')
  pushCheckIn(service, gym, client, beep)
  return beep
}

const refusals = {
  no_ticket: 'The client has no membership.',
  inactive_ticket: 'The client has no active membership.',
  no_locker: 'All lockers are taken.',
}

/** Why a client can't come in now, in words for staff. */
export function whyNot(service: Service, gym: Gym, client: Client): string | undefined {
  const reason = refusalOf(gym, client)
  if (reason === 'no_ticket') service.pushToGym(gym.id, 'NoTicketsNotification', { client_name: client.user.name })
  return reason && refusals[reason]
}

/**
 * Reads a card that belongs to the gym. It lets a guest in or out, with a locker or only through the turnstile. For the
 * other cards staff decide at the desk.
 */
function readSpecialCard(service: Service, gym: Gym, card: SpecialCard) {
  const { id, name, action, options } = card
  const inside = currentEntry(gym, card)
  const isGuest = action === 'pip:man' || action === 'pip:woman'
  if (action === 'lock_point:master')
    logAccess(gym, { type: action, handling_type: 'Kavoro\\SpecialCard', handling_id: id, handling_name: name })
  else if (isGuest || options === 'open') {
    if (inside?.locker) releaseLocker(gym, inside.locker)
    const group = gym.lockerGroups.find((one) => one.id === Number(options))
    if (inside) letOut(gym, inside, 'lock_point')
    else {
      const locker = isGuest && takeLocker(gym, action === 'pip:man' ? 'men' : 'women', null, group)
      letIn(gym, card, { method: 'lock_point', locker: locker || null })
    }
  }
  service.pushToGym(gym.id, 'SpecialCardNotification', { special_card: { id, action } })
}

/** A reader of the gym has read a card, or the desk's scanner a code. */
export function readCard(service: Service, gym: Gym, code: string, method = 'reader') {
  const special = specialCards(gym).find(({ uuid }) => uuid === code)
  if (special) return readSpecialCard(service, gym, special)

  const client = gym.clients.find(({ uuid, card_number }) => uuid === code || card_number === code)
  const no_redirect = gym.settings.ignore_new_card ? 1 : 0
  service.pushToGym(gym.id, 'CardNotification', { uuid: code, new: !client, no_redirect })
  if (!client) return
  const reason = whyNot(service, gym, client)
  if (reason) refuse({ client: [reason] })
  checkInAndTell(service, gym, client, { method })
}

/** Completes a check-in that waited until staff had chosen products. Call it after these were stored. */
export function goOnWithProducts(service: Service, gym: Gym, client: Client) {
  const beep = client.beeps[0]
  if (!beep || !isInGym(client)) return
  const ticket = ticketOf(gym, beep.entry_ticket_id)
  if (beep.status === 'productselect' && ticket && beep.products.length) pay(beep, ticket)
  pushCheckIn(service, gym, client, beep, false)
}

/** A check-in that waits for a choice, with its client. */
export function findWaiting(gym: Gym, pipId: unknown): { client: Client; beep: Beep } {
  for (const client of gym.clients) {
    const beep = client.beeps.find((one) => one.pip_id === Number(pipId))
    if (beep && isWaiting(beep)) return { client, beep }
  }
  return refuse({ pip: ['This check-in waits for nothing any more.'] })
}
