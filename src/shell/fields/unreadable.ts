/**
 * Leads to a plain field whose text can't be read, if there is one: it isn't the number that stood there, nor none, so
 * that nothing may be saved with it.
 */
export function showUnreadable(place: Element | null | undefined) {
  const field = place?.querySelector<HTMLInputElement>('.plain-field-wrong input')
  field?.focus()
  return Boolean(field)
}
