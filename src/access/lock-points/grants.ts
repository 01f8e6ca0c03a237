import { t } from '@/platform/texts'
import type { LockPoint } from '@/store/lock-points'

/**
 * What a lock point can open for. `chosen` names its field with the ids of the memberships, classes or bookings that
 * open it. If that field is empty, all of them do.
 */
export const grants = [
  { permission: 'tickets', chosen: 'ticket_unlockables', icon: 'mdi-cards' },
  { permission: 'events', chosen: 'event_unlockables', icon: 'mdi-calendar-check' },
  { permission: 'reservations', chosen: 'reservable_unlockables', icon: 'mdi-calendar-month' },
] as const
export type Grant = (typeof grants)[number]

export const isGranted = ({ permissions }: Pick<LockPoint, 'permissions'>, { permission }: Grant) =>
  permissions?.includes(permission) ?? false

/** "Memberships (2)": how many open it, whether all do, or none. */
export function grantText(point: Pick<LockPoint, 'permissions' | Grant['chosen']>, grant: Grant) {
  const extent = point[grant.chosen].length || t(isGranted(point, grant) ? 'all' : 'disabled')
  return `${t(grant.permission)} (${extent})`
}
