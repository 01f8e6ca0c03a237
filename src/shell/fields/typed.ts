import { ref, useTemplateRef, watch, type Ref } from 'vue'
import type { VTextField } from 'vuetify/components'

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
  /** What is allowed may depend on other fields, so a text that was refused can count later. */
  watch([() => meant(text.value), text], ([value, typed], [, former]) => {
    if (typed === former && value !== null && given() === null) model.value = value
  })

  return {
    text,
    isReadable: () => !text.value.trim() || read(text.value) !== undefined,
    type(typed: string | null) {
      text.value = typed ?? ''
      model.value = meant(text.value)
    },
    /**
     * Once the person has left the field, writes the value as it is usually written. An emptied field shows it again if
     * the screen has kept it.
     */
    tidy() {
      if (!text.value.trim() || meant(text.value) !== null) text.value = shown()
    },
  }
}

/** Whether somebody is in the middle of a text or a number, such as "2" on the way from 20 to 25. */
const isTypedIn = (element: Element | null) => element?.matches('input:not([type=checkbox], [type=radio]), textarea')

/**
 * The rules for the kit's text field with the ref `field`, which holds the `text`: `check` gives what each of them says.
 * The kit asks them only when the text changes, but what they say may depend on other fields, too. So they are asked
 * again whenever it changes.
 */
export function useRules(text: Ref<string>, check: () => (true | string)[]) {
  const field = useTemplateRef<VTextField>('field')
  const verdict = () => check().find((outcome) => outcome !== true) ?? true
  /** That a field is empty is no news to anybody who has just changed another one. */
  const validate = () => field.value?.validate(!text.value)
  watch(
    [verdict, text],
    ([now, typed], [before, former]) => {
      if (now === before || (now !== true && typed !== former)) return
      const other = document.activeElement
      if (now !== true && isTypedIn(other)) other!.addEventListener('blur', validate, { once: true })
      else validate()
    },
    { flush: 'post' },
  )
  return [verdict]
}
