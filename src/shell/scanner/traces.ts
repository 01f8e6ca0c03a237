import { QUICK } from './rhythm'

/** A text field. Selects have an input, too, but one that takes no text. */
type Field = HTMLInputElement | HTMLTextAreaElement
const isField = (target: EventTarget | null): target is Field =>
  (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) &&
  !target.readOnly &&
  target.inputMode !== 'none'
const isEditor = (target: EventTarget | null): target is HTMLElement =>
  target instanceof HTMLElement && target.isContentEditable
export const isSearch = (target: EventTarget | null): target is Field =>
  isField(target) && target.getAttribute('enterkeyhint') === 'search'
/** A password is never a code, though a program may type it as fast as a scanner. */
export const isPassword = (target: EventTarget | null) => isField(target) && target.type === 'password'

/** A field that formats its text after every character, such as a birth date. */
const isMasked = (field: Field) => field.closest('.v-mask-input') !== null

const contentOf = ({ value, selectionStart, selectionEnd }: Field) => ({ value, selectionStart, selectionEnd })
type Content = ReturnType<typeof contentOf>
function write(field: Field, { value, selectionStart, selectionEnd }: Content) {
  if (field.value === value) return
  field.value = value
  if (selectionStart !== null) field.setSelectionRange(selectionStart, selectionEnd) // an e-mail field has none
}

const sentAgain = new WeakSet<Event>()
export const isSentAgain = (event: Event) => sentAgain.has(event)
function send(target: EventTarget, event: Event) {
  sentAgain.add(event)
  target.dispatchEvent(event)
}

/** A code replaces the text of a search field. Typed behind a former search or code, it would find nothing. */
export function searchAnew(target: EventTarget | null, code: string) {
  if (!isSearch(target) || target.value === code) return
  target.value = code
  send(target, new Event('input', { bubbles: true }))
}

function eraseBefore(caret: Selection, count: number) {
  for (let left = count; left; left--) caret.modify('extend', 'backward', 'character')
  caret.deleteFromDocument()
}

/**
 * Until it is clear who types, a person or a scanner, text fields show what is typed, but the application doesn't hear
 * of it, and nothing else on the page gets the keys. Afterwards they are handed over, or undone.
 */
export function createTraces() {
  const former = new Map<Field, Content>()
  const heard = new Set<Field>()
  let unheard: { field: Field; content: Content } | undefined
  let telling: ReturnType<typeof setTimeout> | undefined
  let keys: KeyboardEvent[] = []
  /** How many characters the editor of a formatted text has got. */
  let written = 0
  let isHolding = false

  /** Writes the text again if the field was drawn anew, and so lost what the application hasn't heard of. */
  const keep = () => unheard && write(unheard.field, unheard.content)

  function tell(field: Field) {
    heard.add(field)
    send(field, new Event('input', { bubbles: true }))
  }

  /** Lets the application hear of the changed field. */
  function tellChange() {
    clearTimeout(telling)
    keep()
    const field = unheard?.field
    unheard = undefined
    if (field) tell(field)
  }

  /** Gives the keys that were held back, and forgets them. */
  function release() {
    const released = keys
    isHolding = false
    keys = []
    return released
  }

  return {
    tellChange,
    /** Call it with each key, before the key does anything. */
    hold(event: KeyboardEvent) {
      const { target } = event
      isHolding = true
      clearTimeout(telling)
      keep()
      if (isField(target)) {
        if (!former.has(target)) former.set(target, contentOf(target))
      } else if (isEditor(target)) written++
      else {
        event.preventDefault()
        event.stopImmediatePropagation()
        keys.push(event)
      }
    },
    /** Call it with each change of a field. */
    holdChange(event: Event) {
      const { target: field } = event
      if (!isHolding || !isField(field) || !former.has(field)) return
      if (isMasked(field)) return void heard.add(field)
      event.stopImmediatePropagation()
      unheard = { field, content: contentOf(field) }
      telling = setTimeout(tellChange, QUICK)
    },
    /** For a person: lets the application have the keys and changes that were held back. */
    handOver() {
      tellChange()
      for (const key of release()) send(key.target!, new KeyboardEvent(key.type, key))
    },
    /** For a scanner: puts the page back as it was before the code. */
    undo() {
      clearTimeout(telling)
      unheard = undefined
      release()
      for (const [field, content] of former) {
        write(field, content)
        if (heard.has(field)) tell(field)
      }
      if (written) eraseBefore(getSelection()!, written)
    },
  }
}
