import { nextTick } from 'vue'

/**
 * Finds a field whose text can't be understood, and leads there. Its value is unknown, so nothing may be saved with it.
 */
export function showUnreadable(place: Element | null | undefined) {
  const field = place?.querySelector<HTMLInputElement>('input[aria-invalid="true"]:not(:disabled)')
  if (field) leave(field).then(() => field.focus())
  return Boolean(field)
}

/** A date field says what is wrong only after somebody has left it, so it gets the focus and loses it again. */
async function leave(field: HTMLInputElement) {
  field.focus()
  await nextTick()
  field.blur()
  await nextTick()
}

/**
 * A form with such a field isn't sent. Nor can a panel be folded over it: the field would be removed, and its value
 * would count as empty.
 */
export function keepUnreadable() {
  const guard = (event: Event, place: Element | null | undefined) => {
    if (!showUnreadable(place)) return
    event.preventDefault()
    event.stopPropagation()
  }
  document.addEventListener('submit', (event) => guard(event, event.target as Element), { capture: true })
  document.addEventListener(
    'click',
    (event) =>
      guard(event, (event.target as Element).closest('.v-expansion-panel-title')?.closest('.v-expansion-panels')),
    { capture: true },
  )
}
