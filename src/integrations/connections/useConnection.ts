import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { bus, useBus } from '@/platform/bus'

/** Loads the gym's connection to a partner. `change` takes a request that changes it, and loads it again afterwards. */
export function useConnection<Data>(ask: () => Promise<Data>, question?: () => true | undefined) {
  const loaded = useLoad(ask, { question, onFailure: tellFailure })
  useBus('initItems', loaded.load)

  return {
    loaded,
    async change(request: Promise<unknown>) {
      try {
        await request
      } catch (error) {
        loaded.load() // refused, perhaps because a colleague has just ended the connection
        throw error
      }
      bus.emit('notifyActionSuccess')
      await loaded.load()
    },
  }
}
