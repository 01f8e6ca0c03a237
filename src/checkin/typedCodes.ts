/** Fewer milliseconds between two keys than a person needs. */
const QUICK = 60
const SHORTEST = 4
const looksLikeCode = (text: string) => text.length >= SHORTEST && /^[\da-z-]*\d[\da-z-]*$/i.test(text)

/**
 * The desk's scanner types a code and Enter into whatever has the focus. For a form's `@keydown.capture`: the field
 * gets back what it held, Enter presses nothing, and the code goes where it belongs.
 */
export function readTypedCodes(take: (code: string) => void) {
  let code = ''
  let former = ''
  let last = -Infinity

  return function read(event: KeyboardEvent) {
    const { key, target, timeStamp, repeat } = event
    const field = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement ? target : undefined
    const isQuick = timeStamp - last < QUICK && !repeat
    last = timeStamp
    if (key.length === 1) {
      if (!isQuick) former = field?.value ?? ''
      code = isQuick ? code + key : key
      return
    }
    if (key !== 'Enter') return // a scanner holds Shift for capitals
    const typed = code
    code = ''
    if (!isQuick || !looksLikeCode(typed)) return
    event.preventDefault()
    event.stopPropagation()
    if (field && !field.readOnly) {
      field.value = former
      field.dispatchEvent(new Event('input', { bubbles: true }))
    }
    take(typed)
  }
}
