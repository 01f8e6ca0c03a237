import { watch } from 'vue'
import { useRouter } from 'vue-router'
import { isOnline } from '@/core/network'
import { isServiceDown, isWorkingOn } from '@/core/outage'
import { leadBack, leadToOfflineCopy } from './detour'

const SOON = 3_000
/** A shorter outage changes nothing but the notice. */
const LONG = 10_000
const STEADILY = 30_000

/** Has it asked whether the service is back, and leads to the offline copy when it isn't for long. */
export function useOutage(ask: () => Promise<unknown>, leadsToOfflineCopy: boolean) {
  const router = useRouter()

  // Not on every status: servers that go down answer with several, and would be asked without a pause.
  watch(
    isServiceDown,
    (isDown, _, onCleanup) => {
      if (!isDown) return
      let isOver = false
      const again = setTimeout(ask, SOON)
      const decision = setTimeout(async () => {
        await ask()
        if (isOver || !leadsToOfflineCopy || isWorkingOn()) return
        await leadToOfflineCopy(router)
        if (isOver) leadBack(router)
      }, LONG)
      const probe = setInterval(ask, STEADILY)
      onCleanup(() => {
        isOver = true
        for (const timer of [again, decision, probe]) clearTimeout(timer)
      })
      ask()
    },
    { immediate: true },
  )

  watch(isOnline, async () => {
    await ask() // perhaps one that is under way, and fails with the former network
    if (isServiceDown()) ask()
  })
}
