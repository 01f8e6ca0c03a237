import { goOn, isCode, mayBeCode, patienceWith, QUICK, type Typing } from './rhythm'
import { createTraces, isPassword, isSearch, isSentAgain, searchAnew } from './traces'

/**
 * The desk's scanner works like a keyboard: it types each code into whatever has the focus, and then Enter or Tab. This
 * tells codes from what people type, by their speed, and hands each one to a single place: to a component that waits
 * for codes, else to a search that has the focus, else to the desk as a check-in. The page stays as if nothing had been
 * typed.
 */
interface Taker {
  take: (code: string) => void
  isOn: () => boolean
  isInDialog: () => boolean
  /** Takes what nobody else wants. */
  isLast?: boolean
}
const takers: Taker[] = []
/** The component that gets codes now: the newest one. One in a dialog stays first even if the page below it changes. */
function newestOf(isLast: boolean) {
  const ready = takers.filter((taker) => Boolean(taker.isLast) === isLast && taker.isOn())
  return ready.findLast((taker) => taker.isInDialog()) ?? ready.at(-1)
}
/** The component that gets a code typed here. Undefined where the code stays in the field, as in a search. */
function takerAt(target: EventTarget | null) {
  if (isPassword(target)) return undefined
  return newestOf(false) ?? (isSearch(target) ? undefined : newestOf(true))
}

export function addTaker(taker: Taker) {
  takers.push(taker)
  return () => void takers.splice(takers.indexOf(taker), 1)
}

/** What is being typed. */
interface Run {
  typing: Typing
  last: number
  /** The component that was waiting when the code began: it gets all of it. */
  taker?: Taker
  traces: ReturnType<typeof createTraces>
}
let run: Run | undefined
let patience: ReturnType<typeof setTimeout> | undefined
let lastCode = -Infinity

/** Whether a key writes something. A browser that fills in a field by itself tells of keys without a name. */
export const isCharacter = ({ key, repeat, ctrlKey, metaKey, altKey }: Partial<KeyboardEvent>) =>
  key?.length === 1 && !repeat && !ctrlKey && !metaKey && !altKey

function letGo() {
  clearTimeout(patience)
  run?.traces.handOver()
}

/** The next key begins a new text. */
function endRun() {
  letGo()
  run = undefined
}

function readCharacter(event: KeyboardEvent) {
  const { key, timeStamp: last, target } = event
  const taker = takerAt(target)
  const typing = goOn(run?.typing, key, last - (run?.last ?? 0))
  if (typing.text.length === 1) endRun()
  run = run ? { ...run, typing, last } : { typing, last, taker, traces: createTraces() }
  if (!taker) return
  if (!mayBeCode(typing)) return letGo()
  clearTimeout(patience)
  patience = setTimeout(letGo, patienceWith(typing))
  run.traces.hold(event)
}

function readEnd(event: KeyboardEvent) {
  const { target } = event
  const taker = takerAt(target)
  const isTyped = !taker && (isSearch(target) || isPassword(target))
  const ended = run && isCode(run.typing, event.timeStamp - run.last) ? run : undefined
  const isSecond = !run && event.timeStamp - lastCode < QUICK // some scanners end a code with both Enter and Tab
  if (!(ended || isSecond) || !(taker || isTyped)) return endRun()
  if (isTyped) {
    if (event.key === 'Enter') event.preventDefault() // so that it doesn't send a form
    if (ended) searchAnew(target, ended.typing.text)
    return endRun()
  }
  event.preventDefault()
  event.stopImmediatePropagation()
  if (!ended) return
  clearTimeout(patience)
  run = undefined
  lastCode = event.timeStamp
  ended.traces.undo()
  if (ended.taker) (ended.taker.isOn() ? ended.taker : taker)?.take(ended.typing.text)
}

window.addEventListener(
  'keydown',
  (event) => {
    if (isSentAgain(event) || event.key === 'Shift' || event.key === 'CapsLock') return // for capitals in a code
    if (isCharacter(event)) readCharacter(event)
    else if (event.key === 'Enter' || event.key === 'Tab') readEnd(event)
    else endRun()
  },
  true,
)
window.addEventListener('pointerdown', endRun, true)
window.addEventListener('input', (event) => isSentAgain(event) || run?.traces.holdChange(event), true)
window.addEventListener(
  'focusout',
  () => {
    run?.traces.tellChange()
    lastCode = -Infinity // an Enter in another field is no part of the last code
  },
  true,
)
