import { openReceipt } from '../accounts'
import { done, refuse, takes, type Routes } from '../calls'
import { beepsOf } from '../desk'
import type { Gym, LockerGroup, OccupiedLocker } from '../gyms'
import { find, named } from '../lists'
import { freeNumbers, genderOf, isReserved, lockerNumbers, lockerOf, occupyLocker, releaseLocker } from '../lockers'
import { lockerFields } from '../visits'

type Gender = OccupiedLocker['gender']

/** A taken locker as the board shows it. */
function state(gym: Gym, { id, clientId, receiptId }: OccupiedLocker) {
  const client = gym.clients.find((one) => one.id === clientId)
  if (client)
    return { id, client_id: client.id, client_name: client.user.name, pip_products: client.beeps[0]?.products ?? [] }
  const receipt = gym.receipts.find((one) => one.id === receiptId)
  if (!receipt) return 'occupied'
  const { products } = receipt
  return { id, receipt_id: receiptId, receipt: { products }, receipt_products: products }
}

const board = (gym: Gym, group: LockerGroup, gender: Gender) =>
  Object.fromEntries(
    lockerNumbers(group, gender).map((number) => {
      const locker = lockerOf(gym, group, gender, number)
      if (locker) return [number, state(gym, locker)]
      return [number, isReserved(group, gender, number) ? 'reserved' : 'free']
    }),
  )

/** Who used each locker of a group on a day, by gender and number. */
function history(gym: Gym, group: LockerGroup, date: string) {
  const lockers: Partial<Record<Gender, Record<number, object[]>>> = {}
  const visits = beepsOf(
    gym,
    (beep) => beep.inout === 'in' && beep.locker_group === group.id && beep.created_at.startsWith(date),
  )
  for (const { client_id, locker_number, created_at, pip_link } of visits) {
    const { id, user } = find(gym.clients, client_id)
    const ofGender = (lockers[genderOf(user.gender)] ??= {})
    const client = { id, user: { name: user.name, gender: user.gender } }
    ;(ofGender[locker_number!] ??= []).push({ locker_number, client, created_at, ...(pip_link && { pip_link }) })
  }
  return visits.length ? lockers : []
}

export default {
  'GET api/v2/manager/locker-groups': ({ gym }) => ({ groups: gym.lockerGroups.map(named) }),

  'GET api/v2/manager/lockers/evidence': ({ gym }) => ({
    groups: gym.lockerGroups.map((group) => ({
      id: group.id,
      name: group.name,
      hide_reserved: group.hide_reserved,
      menLockers: board(gym, group, 'men'),
      womenLockers: board(gym, group, 'women'),
    })),
  }),

  'GET api/v2/manager/locker-groups/:id/lockers/available/:gender': ({ gym, params }) => {
    const group = find(gym.lockerGroups, params.id!)
    const gender = genderOf(params.gender as 'man')
    return { lockers: lockerNumbers(group, gender), available_lockers: freeNumbers(gym, group, gender) }
  },

  'POST api/v2/manager/locker-groups/history': takes('date_from', ({ gym, body }) => ({
    locker_groups: gym.lockerGroups.map((group) => ({
      id: group.id,
      name: group.name,
      pip_lockers: history(gym, group, body.date_from),
    })),
  })),

  'POST api/v2/manager/clients/:id/locker': takes('locker', ({ gym, params, body }) => {
    const client = find(gym.clients, params.id!)
    const locker = gym.occupiedLockers.find(({ clientId }) => clientId === client.id)
    if (!locker) return refuse({ locker: ['The client has no locker.'] })
    const group = find(gym.lockerGroups, locker.group)
    if (!freeNumbers(gym, group, locker.gender).includes(Number(body.locker)))
      refuse({ locker: ['This locker is taken.'] })
    locker.number = Number(body.locker)
    Object.assign(client.beeps[0]!, lockerFields(gym, locker))
    return done()
  }),

  'PUT api/v2/manager/lockers/number': takes('gender number group force', ({ gym, body }) => {
    const { settings } = gym
    const group = find(gym.lockerGroups, body.group)
    const place = { group: group.id, gender: genderOf(body.gender), number: Number(body.number) }
    if (isReserved(group, place.gender, place.number)) refuse({ number: ['This locker is reserved.'] })

    const taken = lockerOf(gym, group, place.gender, place.number)
    if (!taken) {
      const locker = occupyLocker(gym, { ...place, clientId: null })
      if (settings.auto_open_receipt_on_locker_occupy) locker.receiptId = openReceipt(gym, 'locker', locker.id).id
      return { locker: state(gym, locker) }
    }
    if (taken.clientId && !body.force) refuse({ number: ['A client holds this locker.'] })
    const receipt = gym.receipts.find(({ id }) => id === taken.receiptId)
    if (receipt?.products.length) refuse({ number: ['The account of this locker has to be closed first.'] })
    gym.receipts = gym.receipts.filter((one) => one !== receipt)
    releaseLocker(gym, taken)
    const visit = gym.clients.find(({ id }) => id === taken.clientId)?.beeps[0]
    if (visit) Object.assign(visit, { locker_number: null, locker_group: null, locker_group_name: null })
    return { locker: 'free' }
  }),
} satisfies Routes
