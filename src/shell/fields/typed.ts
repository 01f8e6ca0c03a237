import { ref, watch, type Ref } from 'vue'

/**
 * A value that people type in their own way. The text stays as typed; the model holds what it means, and null as long as
 * it means nothing (`isReadable` tells, for the field's rule).
 */
export function useTyped<Value>(
  model: Ref<Value | null | undefined>,
  { read, write }: { read: (text: string) => Value | undefined; write: (value: Value) => string },
) {
  const meant = (text: string) => (text.trim() ? read(text) : undefined) ?? null
  /** What forms and the service leave out is null, missing or an empty text. */
  const given = () => (model.value === undefined || model.value === '' ? null : model.value)
  const shown = () => (given() === null ? '' : write(given()!))
  const text = ref(shown())
  watch(given, (value) => {
    if (meant(text.value) !== value) text.value = shown()
  })

  return {
    text,
    isReadable: () => !text.value.trim() || read(text.value) !== undefined,
    type(typed: string | null) {
      text.value = typed ?? ''
      model.value = meant(text.value)
    },
    /** Writes the value as it is usually written, once the person is done. */
    tidy() {
      if (meant(text.value) !== null) text.value = shown()
    },
  }
}
