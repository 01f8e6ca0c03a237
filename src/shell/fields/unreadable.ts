import { nextTick } from 'vue'

/**
 * Leads to a field whose text can't be read, if there is one: it isn't the value that stood there, nor none, so that
 * nothing may be saved with it.
 */
export function showUnreadable(place: Element | null | undefined) {
  const field = place?.querySelector<HTMLInputElement>('input[aria-invalid="true"]:not(:disabled)')
  if (field) leave(field).then(() => field.focus())
  return Boolean(field)
}

/** A day says what is wrong with it once it is left, also when another field made it wrong. */
async function leave(field: HTMLInputElement) {
  field.focus()
  await nextTick()
  field.blur()
  await nextTick()
}

/** No form is sent with such a field, and no panel folds over it: the field would go, and what it holds count as none. */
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
