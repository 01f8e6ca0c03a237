import { useBus } from '@/core/bus'
import { useLoad } from '@/core/load'
import type { Beep } from '@/store/beeps'
import { useDashboard } from '@/store/dashboard'
import { putFirst } from '../timeline/timeline'

/**
 * The check-ins and the requests for one, as the service lists them. A check-in that is pushed meanwhile comes on top:
 * the answer on its way may not know it yet.
 */
export function useDesk() {
  const underway = new Set<Beep[]>()
  useBus('notification:PipNotification', (push) => {
    for (const pushed of underway) pushed.push(push as unknown as Beep)
  })

  return useLoad(async () => {
    const pushed: Beep[] = []
    underway.add(pushed)
    try {
      const { data } = await useDashboard().getDashboardInfo()
      const withPushed = (beeps: Beep[]) => pushed.reduce(putFirst, beeps)
      return { ...data, beeps: withPushed(data.beeps), unfinished_beeps: withPushed(data.unfinished_beeps) }
    } finally {
      underway.delete(pushed)
    }
  })
}
