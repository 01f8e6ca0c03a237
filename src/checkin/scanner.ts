import { goOn, isCode, mayBeCode, patienceWith, QUICK, type Typing } from './rhythm'
import { createTraces, isSentAgain, isWritable, searchAnew } from './traces'

/**
 * The desk's scanner types each code into whatever has the focus, and then Enter or Tab. Here its codes are told from
 * what people type. They go to whoever wants them, and the page is as if nothing had been typed.
 */
interface Taker {
  take: (code: string) => void
  isOn: () => boolean
}
const takers: Taker[] = []
/** No code is an amount: typed into a field for numbers, it would be saved as a price or a count. */
const numbers: Taker = { take() {}, isOn: () => document.activeElement?.getAttribute('inputmode') === 'decimal' }
/** Of several, the newest: it is on top. */
const currentTaker = () => takers.findLast(({ isOn }) => isOn()) ?? (numbers.isOn() ? numbers : undefined)

export function addTaker(taker: Taker) {
  takers.push(taker)
  return () => void takers.splice(takers.indexOf(taker), 1)
}

/** What is being typed. */
interface Run {
  typing: Typing
  last: number
  /** Who wanted codes when it began: nobody gets half a code. */
  taker?: Taker
  traces: ReturnType<typeof createTraces>
}
let run: Run | undefined
let patience: ReturnType<typeof setTimeout> | undefined
let lastCode = -Infinity

/** Whether a key writes something. */
export const isCharacter = ({ key, repeat, ctrlKey, metaKey, altKey }: KeyboardEvent) =>
  key.length === 1 && !repeat && !ctrlKey && !metaKey && !altKey

function letGo() {
  clearTimeout(patience)
  run?.traces.makeUp()
}

/** What is typed next belongs to something else. */
export function endRun() {
  letGo()
  run = undefined
}

function readCharacter(event: KeyboardEvent) {
  const { key, timeStamp: last } = event
  const taker = currentTaker()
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
  const taker = currentTaker()
  const ended = run && isCode(run.typing, event.timeStamp - run.last) ? run : undefined
  const isSecond = !run && event.timeStamp - lastCode < QUICK // some scanners send both
  if (!(ended || isSecond)) return endRun()
  // What nobody waits for still goes into a search, but it sends no form and presses no button: that would confirm what
  // is open there.
  if (!taker && isWritable(event.target)) {
    if (event.key === 'Enter') event.preventDefault()
    if (ended) searchAnew(event.target, ended.typing.text)
    return endRun()
  }
  event.preventDefault()
  event.stopImmediatePropagation()
  if (!ended) return
  clearTimeout(patience)
  run = undefined
  lastCode = event.timeStamp
  ended.traces.wipe()
  if (taker && ended.taker === taker) taker.take(ended.typing.text)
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
window.addEventListener('input', (event) => isSentAgain(event) || run?.traces.hush(event), true)
window.addEventListener(
  'focusout',
  () => {
    run?.traces.tellChange()
    lastCode = -Infinity // somebody goes on elsewhere
  },
  true,
)
