import { watch } from 'vue'
import { onBeforeRouteLeave, useRouter } from 'vue-router'

/** The end of an outage leads back to the former page, but only once somebody has finished writing here. */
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
