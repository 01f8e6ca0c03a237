import { until } from '@vueuse/core'
import { askAhead } from '@/core/ahead'
import { useBus } from '@/core/bus'
import { isFrameDrawn } from '@/core/drawn'
import { useLoad } from '@/core/load'
import { useSwitches } from '@/core/switches'
import { withPerson, type Beep } from '@/store/beeps'
import { useClients } from '@/store/clients'
import { useDashboard } from '@/store/dashboard'
import { useLockers } from '@/store/lockers'
import { putFirst } from '../timeline/timeline'

/** One question that gets lost must not leave the desk empty: browsers hold back the next one until it is given up. */
const PATIENCE = 10_000
/** After a failure, for a slow line. */
const MORE_PATIENCE = 30_000

let ahead: ReturnType<typeof ask> | undefined
const ask = (patience = PATIENCE) => useDashboard().getDashboardInfo([patience])

/** At the client's start the answer is on its way while the first screen, which alone takes it, is built. */
export function askForDesk() {
  ahead = ask()
  ahead.catch(() => {}) // who takes it tells the failure
  if (useSwitches().enableLockers) askAhead('lockers', useLockers().getOccupiedLockers)
  askAhead('in-gym', useClients().getInGym)
}

/**
 * The check-ins and the requests for one, as the service lists them. A check-in that is pushed meanwhile comes on top:
 * the answer on its way may not know it yet.
 */
export function useDesk() {
  const underway = new Set<Beep[]>()
  let patience = PATIENCE
  useBus('notification:PipNotification', (push) => {
    for (const pushed of underway) pushed.push(push as unknown as Beep)
  })

  return useLoad(async () => {
    const pushed: Beep[] = []
    underway.add(pushed)
    try {
      const first = isFrameDrawn.value ? undefined : ahead
      ahead = undefined
      const { data } = await (first ?? ask(patience))
      await until(isFrameDrawn).toBe(true)
      const withPushed = (beeps: Beep[]) => pushed.reduce(putFirst, beeps.map(withPerson))
      return { ...data, beeps: withPushed(data.beeps), unfinished_beeps: withPushed(data.unfinished_beeps) }
    } catch (error) {
      patience = MORE_PATIENCE
      throw error
    } finally {
      underway.delete(pushed)
    }
  })
}
