import { ref } from 'vue'
import { reasonOf, tellFailure } from './failures'

/** The second click of a double click is being handled. */
let isSecondClick = false
window.addEventListener(
  'click',
  ({ detail }) => {
    isSecondClick = detail > 1
    setTimeout(() => (isSecondClick = false))
  },
  { capture: true },
)

/**
 * A press counts once: while the request runs, `running` rests the button and further presses do nothing, nor does the
 * second click of a double click, however fast the request was.
 * `run` resolves with whether it went well; a failure is told unless `onFailure` does something else.
 */
export function useAction<Inputs extends unknown[]>(
  act: (...inputs: Inputs) => Promise<unknown>,
  onFailure: (error: unknown) => void = (error) => tellFailure(error),
) {
  const running = ref(false)

  return {
    get running() {
      return running.value
    },
    async run(...inputs: Inputs): Promise<boolean> {
      if (running.value || isSecondClick) return false
      running.value = true
      try {
        await act(...inputs)
        return true
      } catch (error) {
        onFailure(reasonOf(error))
        return false
      } finally {
        running.value = false
      }
    },
  }
}
