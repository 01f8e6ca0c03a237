import { ref, watch, type Ref } from 'vue'

/**
 * For values that can be typed in several ways, such as dates. The text stays as it was typed, and the model gets its
 * meaning: null as long as it can't be understood. `isReadable` is for the field's rule.
 */
export function useTyped<Value>(
  model: Ref<Value | null | undefined>,
  { read, write }: { read: (text: string) => Value | undefined; write: (value: Value) => string },
) {
  const meant = (text: string) => (text.trim() ? read(text) : undefined) ?? null
  /** The value, or null. A missing value can also be undefined or an empty text. */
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
    /** Once the person has left the field, writes the value as it is usually written. */
    tidy() {
      if (meant(text.value) !== null) text.value = shown()
    },
  }
}
