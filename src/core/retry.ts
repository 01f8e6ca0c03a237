import { onScopeDispose, watch } from 'vue'
import { isServiceDown } from './outage'

const FIRST_PAUSE = 1_000
const LONGEST_PAUSE = 30_000

/**
 * Tries again by itself what failed through no fault of its own: at once when an outage ends, else after a pause that
 * grows, since a service that is there and always fails must not be flooded.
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
    /** The attempt has failed. */
    later() {
      stop()
      if (isOver) return
      timer = setTimeout(() => isServiceDown() || attempt(), pause)
      pause = Math.min(pause * 3, LONGEST_PAUSE)
    },
    /** It went well, or isn't wanted any more. */
    done() {
      stop()
      pause = FIRST_PAUSE
    },
  }
}
