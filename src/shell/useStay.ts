import { watch } from 'vue'
import { onBeforeRouteLeave, useRouter } from 'vue-router'

/** When an outage ends, people are led back to their former page. This waits until they have finished writing here. */
export function useStay(isWriting: () => boolean) {
  const router = useRouter()
  let next: string | undefined

  onBeforeRouteLeave(({ fullPath }) => {
    if (!isWriting()) return true
    next = fullPath
    return false
  })
  watch(isWriting, () => {
    if (next) router.replace(next)
    next = undefined
  })
}
