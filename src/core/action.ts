import { ref } from 'vue'
import { takeBack, tellFailure } from './failures'
import { mayHappenTwice } from './http'

/** How long it takes to see that something may have been done without an answer. */
const READING = 1500

/** Enter is held down: the browser presses the button thirty times a second. */
let isHeld = false
for (const type of ['keydown', 'keyup'] as const)
  window.addEventListener(type, ({ repeat }) => (isHeld = repeat), { capture: true })

/** It belongs to a press that has counted already: the second one of a double click, or what a held key makes. */
export const isRepeated = ({ detail }: MouseEvent) => detail > 1 || (detail === 0 && isHeld)

let isSecondClick = false
window.addEventListener(
  'click',
  (event) => {
    isSecondClick = isRepeated(event)
    setTimeout(() => (isSecondClick = false))
  },
  { capture: true },
)

/** Another one may be about somebody else. Each press has an event of its own. */
const isSameTry = (inputs: unknown[], former: unknown[]) =>
  inputs.every((input, index) => input instanceof Event || input === former[index])

/**
 * A press counts once: while the request runs, `running` rests the button and further presses do nothing, nor does the
 * second click of a double click, however fast the request was, nor a key that is held down. What may have been done
 * without an answer rests a little longer: whoever presses on and on would sell it twice before they can read that.
 * `run` resolves with whether it went well; a failure is told unless `onFailure` does something else.
 */
export function useAction<Inputs extends unknown[]>(
  act: (...inputs: Inputs) => Promise<unknown>,
  onFailure: (error: unknown) => void = (error) => tellFailure(error),
) {
  const running = ref(false)
  let failed: { inputs: unknown[]; error?: unknown } = { inputs: [] }

  return {
    get running() {
      return running.value
    },
    async run(...inputs: Inputs): Promise<boolean> {
      if (running.value || isSecondClick) return false
      running.value = true
      try {
        await act(...inputs)
        running.value = false
        if (isSameTry(inputs, failed.inputs)) takeBack(failed.error)
        return true
      } catch (error) {
        if (mayHappenTwice(error)) setTimeout(() => (running.value = false), READING)
        else running.value = false
        failed = { inputs, error }
        onFailure(error)
        return false
      }
    },
  }
}
