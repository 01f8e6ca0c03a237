import { onScopeDispose, watch } from 'vue'
import { isServiceDown } from './outage'

const FIRST_PAUSE = 1_000
const LONGEST_PAUSE = 30_000

/**
 * Tries again by itself after the service has failed: at once when an outage ends, else after pauses that grow, so as
 * not to flood a service that is there but keeps failing.
 */
export function useRetry(attempt: () => void) {
  let pause = FIRST_PAUSE
  let timer: ReturnType<typeof setTimeout> | undefined
  let isOver = false

  function stop() {
    clearTimeout(timer)
    timer = undefined
  }

  watch(isServiceDown, (isDown) => {
    if (isDown || !timer) return
    stop()
    pause = FIRST_PAUSE
    attempt()
  })
  onScopeDispose(() => {
    stop()
    isOver = true
  }, true)

  return {
    /** Call it when the attempt has failed: it plans the next one. */
    later() {
      stop()
      if (isOver) return
      timer = setTimeout(() => isServiceDown() || attempt(), pause)
      pause = Math.min(pause * 3, LONGEST_PAUSE)
    },
    /** Call it when the attempt went well, or no further one is wanted. */
    done() {
      stop()
      pause = FIRST_PAUSE
    },
  }
}
