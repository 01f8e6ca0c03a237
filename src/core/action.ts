import { ref } from 'vue'
import { mayHappenTwice } from '@/platform/http'
import { takeBack, tellFailure } from './failures'
import { identityOf } from './utilities'

/** How long people need to read the notice that something may have been done although no answer came. */
const READING = 1500

/** Whether Enter is held down. The browser then clicks the button about thirty times a second. */
let isHeld = false
for (const type of ['keydown', 'keyup'] as const)
  window.addEventListener(type, ({ key, repeat }) => (isHeld = repeat && key === 'Enter'), { capture: true })

/** Whether the last tap was the second one of a double tap. iPhones and iPads don't count taps in `detail`. */
let isSecondTap = false
let tap = { timeStamp: -Infinity, clientX: 0, clientY: 0 }
/** The last tap that has clicked. One that only stops a list from scrolling doesn't. */
let firstTap = tap
window.addEventListener(
  'pointerdown',
  (event) => {
    tap = event
    const distance = Math.hypot(tap.clientX - firstTap.clientX, tap.clientY - firstTap.clientY)
    isSecondTap = event.pointerType === 'touch' && distance < 20 && tap.timeStamp - firstTap.timeStamp < 350
  },
  { capture: true },
)

/** Whether this click must not count: it is the second one of a double click, or comes from a key that is held down. */
export const isRepeated = ({ detail }: MouseEvent) =>
  detail > 1 || (detail === 1 && isSecondTap) || (detail === 0 && isHeld)

let click: MouseEvent | undefined
window.addEventListener(
  'click',
  (event) => {
    click = event
    firstTap = tap
    setTimeout(() => (click = undefined))
  },
  { capture: true },
)

/** Each press has a new event, and a flag, such as whether a receipt is printed, only says how something is done. */
const isCompared = (input: unknown) => !(input instanceof Event || typeof input === 'boolean')

/** Whether the same is tried again, and not for instance another row's record. */
const isSameTry = (inputs: unknown[], former: unknown[]) =>
  inputs.every((input, index) => !isCompared(input) || identityOf(input) === identityOf(former[index]))

/**
 * Makes sure that one press does something once. While the request runs, `running` is true and further presses do
 * nothing; neither do the second click of a double click or a key that is held down. When no answer comes, the action
 * may have been carried out all the same. `running` then stays true a little longer, so that people read the notice
 * about it before they can press again and sell twice. `run` resolves with whether it went well. A notice tells of a
 * failure, unless `onFailure` is given. With `repeats`, quick clicks are meant, as when several visitors come at
 * once, but not after a failure that nobody can have read yet.
 */
export function useAction<Inputs extends unknown[]>(
  act: (...inputs: Inputs) => Promise<unknown>,
  onFailure: (error: unknown) => void = (error) => tellFailure(error),
  { repeats = false } = {},
) {
  const running = ref(false)
  let failed: { inputs: unknown[]; error?: unknown } = { inputs: [] }
  let wentWell = true
  const isMeant = (press: MouseEvent) => !isRepeated(press) || (repeats && wentWell && press.detail > 0)

  return {
    get running() {
      return running.value
    },
    async run(...inputs: Inputs): Promise<boolean> {
      if (running.value || (click && !isMeant(click))) return false
      running.value = true
      const former = isSameTry(inputs, failed.inputs) && failed.error
      try {
        await act(...inputs)
        wentWell = true
        running.value = false
        takeBack(former)
        return true
      } catch (error) {
        wentWell = false
        if (mayHappenTwice(error)) setTimeout(() => (running.value = false), READING)
        else running.value = false
        takeBack(former) // two reasons would outlive a third try
        failed = { inputs, error }
        onFailure(error)
        return false
      }
    },
  }
}
