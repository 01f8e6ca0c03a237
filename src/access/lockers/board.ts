import type { SocketNotification } from '@/platform/bus'
import { t } from '@/platform/texts'
import type { Beep } from '@/store/beeps'
import type { Locker, LockerBoardGroup, TakenLocker } from '@/store/lockers'

export const columns = [
  { key: 'menLockers', gender: 'man', title: 'genders.men' },
  { key: 'womenLockers', gender: 'woman', title: 'genders.women' },
] as const
export type Column = (typeof columns)[number]

/** Where a locker stands. */
export interface Place {
  group: Pick<LockerBoardGroup, 'id' | 'name'>
  column: Column
  number: number
}

export const placeKey = ({ group, column, number }: Place) => `${group.id}-${column.gender}-${number}`

const isRecord = (locker: Locker): locker is TakenLocker => typeof locker === 'object'
/** The client who holds it, or the account that was opened for it. */
export const holderOf = (locker: Locker) => (isRecord(locker) && locker.client_id ? locker : undefined)
export const accountOf = (locker: Locker) =>
  isRecord(locker) && !locker.client_id && locker.receipt_id ? locker : undefined

export type Kind = 'free' | 'reserved' | 'client' | 'taken'
export const kindOf = (locker: Locker): Kind =>
  locker === 'free' || locker === 'reserved' ? locker : holderOf(locker) ? 'client' : 'taken'

const holderId = (locker: Locker) => holderOf(locker)?.client_id ?? accountOf(locker)?.receipt_id

/** Whether a locker is still held by the same client or account, or still by nobody. */
export const isSameHolder = (one: Locker, other: Locker) =>
  kindOf(one) === kindOf(other) && holderId(one) === holderId(other)

/** The lockers of a column that staff see, by number. */
export const lockersOf = (group: LockerBoardGroup, { key }: Column) =>
  Object.entries(group[key])
    .filter(([, locker]) => !(group.hide_reserved && locker === 'reserved'))
    .map(([number, locker]) => ({ number: Number(number), locker }))

export const lockerAt = (groups: LockerBoardGroup[], { group: { id }, column: { key }, number }: Place) =>
  groups.find((group) => group.id === id)?.[key][number]

/** The board with another state of one locker; the same board when it has no such locker. */
export const withLocker = (
  groups: LockerBoardGroup[],
  { group: { id }, column: { key }, number }: { group: { id: number }; column: Column; number: number },
  locker: Locker,
) =>
  groups.some((group) => group.id === id && number in group[key])
    ? groups.map((group) => (group.id === id ? { ...group, [key]: { ...group[key], [number]: locker } } : group))
    : groups

/** Where the board has a client. */
function placeOf(groups: LockerBoardGroup[], clientId: number): Place | undefined {
  for (const group of groups)
    for (const column of columns)
      for (const [number, locker] of Object.entries(group[column.key]))
        if (holderOf(locker)?.client_id === clientId) return { group, column, number: Number(number) }
}

/**
 * The board after a check-in, which occupies a locker, or a check-out, which frees it. If the board still shows the
 * client at another locker, that one is freed, too: another desk may have changed it, which the service doesn't push.
 */
export function withCheckIn(groups: LockerBoardGroup[], push: SocketNotification) {
  const { locker_group, locker_number, user, inout } = push as unknown as Beep
  const former = user && (locker_number || inout === 'out') && placeOf(groups, user.id)
  const others = former ? withLocker(groups, former, 'free') : groups
  const column = columns.find(({ gender }) => gender === user?.gender)
  if (!locker_group || !locker_number || !column) return others
  const place = { group: { id: Number(locker_group) }, column, number: Number(locker_number) }
  return withLocker(others, place, inout === 'in' ? { client_id: user.id, client_name: user.name } : 'free')
}

/** The id of a locker's tile. The menu that changes a client's locker opens beside it. */
export const tileId = (place: Place, locker: Locker) =>
  `lockers-evidence-locker-${holderOf(locker)?.id ?? placeKey(place)}`

/** "Fitness 12 (Men)" */
export const captionOf = ({ group, column, number }: Place) => `${group.name} ${number} (${t(column.title)})`
