import { until } from '@vueuse/core'
import { askAhead } from '@/core/ahead'
import { isFrameDrawn } from '@/core/drawn'
import { useLoad } from '@/core/load'
import { useSwitches } from '@/core/switches'
import { useBus } from '@/platform/bus'
import type { Beep } from '@/store/beeps'
import { useClients } from '@/store/clients'
import { useDashboard } from '@/store/dashboard'
import { useLockers } from '@/store/lockers'
import { putFirst } from '../timeline/timeline'

/**
 * How long to wait for an answer. A request that gets lost has to be given up: until then, the browser holds back every
 * later one to the same address, and the desk would stay empty.
 */
const PATIENCE = 10_000
/** How long to wait after a failure, since the connection may only be slow. */
const MORE_PATIENCE = 30_000

/** The request of `askForDesk`, until `useDesk` takes its answer. */
let ahead: ReturnType<typeof ask> | undefined
const ask = (patience = PATIENCE) => useDashboard().getDashboardInfo([patience])

/** Asks for the desk's data at the client's start, so that they are on their way while the first screen is built. */
export function askForDesk() {
  ahead = ask()
  ahead.catch(() => {}) // `useDesk` reports the failure when it takes the answer
  if (useSwitches().enableLockers) askAhead('lockers', useLockers().getOccupiedLockers)
  askAhead('in-gym', useClients().getInGym)
}

/**
 * Loads the desk's check-ins, and the requests to be let in. A check-in that is pushed while the answer is on its way
 * is put on top of it, since the answer may lack it.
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
      const withPushed = (beeps: Beep[]) => pushed.reduce(putFirst, beeps)
      return { ...data, beeps: withPushed(data.beeps), unfinished_beeps: withPushed(data.unfinished_beeps) }
    } catch (error) {
      patience = MORE_PATIENCE
      throw error
    } finally {
      underway.delete(pushed)
    }
  })
}
