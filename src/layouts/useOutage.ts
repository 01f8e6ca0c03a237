import { watch } from 'vue'
import { useRouter } from 'vue-router'
import { isServiceDown, isWorkingOn } from '@/core/outage'
import { isOnline } from '@/platform/network'
import { leadBack, leadToOfflineCopy } from './detour'

const FIRST_RETRY = 3_000
/** In a shorter outage people stay on their page, and only see a notice. */
const LONG_OUTAGE = 10_000
const RETRY_INTERVAL = 30_000

/** Calls `ask` until the service is back, and leads to the offline copy if that takes long. */
export function useOutage(ask: () => Promise<unknown>, leadsToOfflineCopy: boolean) {
  const router = useRouter()

  // Watches only whether the service is down, not its status: a server that goes down answers with several statuses,
  // and each of them would start a new request at once.
  watch(
    isServiceDown,
    (isDown, _, onCleanup) => {
      if (!isDown) return
      let isOver = false
      const firstRetry = setTimeout(ask, FIRST_RETRY)
      const decision = setTimeout(async () => {
        await ask()
        if (isOver || !leadsToOfflineCopy || isWorkingOn()) return
        await leadToOfflineCopy(router)
        if (isOver) leadBack(router)
      }, LONG_OUTAGE)
      const probe = setInterval(ask, RETRY_INTERVAL)
      onCleanup(() => {
        isOver = true
        for (const timer of [firstRetry, decision, probe]) clearTimeout(timer)
      })
      ask()
    },
    { immediate: true },
  )

  watch(isOnline, async () => {
    await ask() // this may join a request that began on the former network and fails with it
    if (isServiceDown()) ask()
  })
}
