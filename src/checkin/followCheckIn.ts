import { follow } from '@/core/follow'
import { bus, type SocketNotification } from '@/platform/bus'
import { t } from '@/platform/texts'
import type { Beep } from '@/store/beeps'
import { useDashboard } from '@/store/dashboard'

const PATIENCE = 10_000
export const OVERDUE = 5_000
/** A dead connection is noticed after fifteen seconds. */
export const LIMIT = 30_000

/** A check-in as the service pushes it. */
export const pushOf = (beep: Beep): SocketNotification => ({
  ...beep,
  type: 'Kavoro\\PipNotification',
  show_small_notification: true,
})

/** A client's latest check-in or check-out, if it is among the newest ones of the gym, and the newest one of all. */
export async function latestOf(clientId: number) {
  const { beeps } = (await useDashboard().getDashboardInfo([PATIENCE])).data
  return { latest: beeps.find(({ user }) => user?.id === clientId), newest: beeps[0] }
}

/** Nobody can know whether a check-in was made, and a second try would undo it. */
export const tellDoubt = (name: string) =>
  bus.emit('notifyActionWarning', [[`${name}: ${t('it_may_have_gone_through_check_first')}`]])

/**
 * Follows a check-in, or a check-out, that `request` makes, until the desk has heard of it. `way` tells it from the
 * client's earlier ones, since each time somebody comes in after going out: no clock is needed.
 */
export const followCheckIn = (
  client: { id: number; name: string },
  way: Beep['inout'],
  request: Promise<unknown>,
  giveUp = () => tellDoubt(client.name),
) =>
  follow(
    {
      isMeant: ({ user }, kind) => kind === 'PipNotification' && (user as Beep['user'] | null)?.id === client.id,
      async ask() {
        const { latest } = await latestOf(client.id)
        return latest?.inout === way ? pushOf(latest) : undefined
      },
      overdue: OVERDUE,
      limit: LIMIT,
      giveUp,
    },
    request,
  )

/** Follows a check-in that has waited for the choice that `request` makes. */
export const followChoice = (pipId: number, request: Promise<unknown>) =>
  follow(
    {
      isMeant: ({ pip_id }, kind) => kind === 'PipNotification' && pip_id === pipId,
      async ask() {
        bus.emit('initItems') // the lists show what has become of it
        return []
      },
      limit: LIMIT,
    },
    request,
  )
