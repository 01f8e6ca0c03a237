import { ref } from 'vue'
import { tellFailure } from './failures'

/**
 * A press counts once: while the request runs, `running` rests the button and further presses do nothing.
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
      if (running.value) return false
      running.value = true
      try {
        await act(...inputs)
        return true
      } catch (error) {
        onFailure(error)
        return false
      } finally {
        running.value = false
      }
    },
  }
}
