import type { Gym, LockerGroup, OccupiedLocker } from './gyms'
import { newId, pick } from './time'

type Gender = OccupiedLocker['gender']

export const genderOf = (gender: 'man' | 'woman'): Gender => (gender === 'man' ? 'men' : 'women')

/** Some records say "man" and "woman" where a locker has "men" and "women". */
export const ownerOf = ({ gender }: Pick<OccupiedLocker, 'gender'>) => (gender === 'men' ? 'man' : 'woman')

export const lockerNumbers = (group: LockerGroup, gender: Gender) =>
  Array.from({ length: group[gender] }, (_, index) => index + 1)

const reservedNumbers = (group: LockerGroup, gender: Gender): number[] =>
  JSON.parse(group[`${gender}_reserved`]).map(Number)

export const isReserved = (group: LockerGroup, gender: Gender, number: number) =>
  reservedNumbers(group, gender).includes(number)

/** The lockers in use. One that was taken with an account is free again once the account is closed. */
function occupied(gym: Gym) {
  const accounts = new Set(gym.receipts.map(({ id }) => id))
  gym.occupiedLockers = gym.occupiedLockers.filter(({ receiptId }) => receiptId === null || accounts.has(receiptId))
  return gym.occupiedLockers
}

export const lockerOf = (gym: Gym, group: LockerGroup, gender: Gender, number: number) =>
  occupied(gym).find((one) => one.group === group.id && one.gender === gender && one.number === number)

export function freeNumbers(gym: Gym, group: LockerGroup, gender: Gender) {
  const taken = new Set(reservedNumbers(group, gender))
  for (const one of occupied(gym)) if (one.group === group.id && one.gender === gender) taken.add(one.number)
  return lockerNumbers(group, gender).filter((number) => !taken.has(number))
}

export const defaultGroup = (gym: Gym) => gym.lockerGroups.find((group) => group.default) ?? gym.lockerGroups[0]

export function occupyLocker(gym: Gym, locker: Pick<OccupiedLocker, 'group' | 'gender' | 'number' | 'clientId'>) {
  const taken: OccupiedLocker = { id: newId(), receiptId: null, ...locker }
  gym.occupiedLockers.push(taken)
  return taken
}

/** Gives somebody a locker as the group allocates them; none when the gym has no free one. */
export function takeLocker(gym: Gym, gender: Gender, clientId: number | null, group = defaultGroup(gym)) {
  const free = gym.settings.lockers && group ? freeNumbers(gym, group, gender) : []
  if (!group || !free.length) return undefined
  const step = Number(group.allocation_type.split('_')[1])
  const number = step ? free.find((one) => one % step === 0) : pick(free, (clientId ?? 0) + free.length)
  return occupyLocker(gym, { group: group.id, gender, number: number ?? free[0]!, clientId })
}

export function releaseLocker(gym: Gym, locker: OccupiedLocker) {
  gym.occupiedLockers.splice(gym.occupiedLockers.indexOf(locker), 1)
}
