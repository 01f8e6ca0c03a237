import { bus, useBus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'

/** How the gym is connected to a partner, and the way to change something about it. */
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
