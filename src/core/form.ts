import { computed, reactive, shallowRef, toRaw, watch } from 'vue'
import { errorsOf, mayHaveArrived } from '@/platform/http'
import { useAction } from './action'
import { renewEdited, type Source } from './edited'
import { tellFailure } from './failures'
import { merge } from './merge'
import { isSame } from './utilities'

interface Options<Values> {
  /** The record as the service has it, undefined until it is loaded. A form for something new has none. */
  source?: () => Values | undefined
  /**
   * Whether this is a new record, whose `source` only proposes values, such as those of the latest one. It gives `blank`
   * itself as long as there is nothing to propose. Once something is typed, the first proposal stays: the lists could load
   * again and change a VAT rate that somebody has already checked.
   */
  isNew?: () => boolean
  save: (values: Values) => Promise<unknown>
  /** Puts a typed value together with one that a colleague has changed: `mergeNote` keeps the lines of both. */
  join?: (base: Values[keyof Values], mine: Values[keyof Values], theirs: Values[keyof Values]) => Values[keyof Values]
  /**
   * Loads the record once more before it is saved: all its fields are sent together, and old values would undo what a
   * colleague has changed. When it can't be loaded, nothing is saved. Null where `save` sends nothing to the service.
   */
  renew?: Source | null
  onFailure?: (error: unknown) => void
}

/** Copies lists and records, so that the form never changes what was loaded. Files and dates stay as they are. */
function copy<Value>(value: Value): Value {
  const plain = toRaw(value)
  if (Array.isArray(plain)) return plain.map(copy) as Value
  if (Object.prototype.toString.call(plain) !== '[object Object]') return plain
  return Object.fromEntries(Object.entries(plain as object).map(([key, part]) => [key, copy(part)])) as Value
}

/** A refusal as the fields show it: the messages by the fields' names. */
export function refusals(error: unknown): Record<string, string[]> {
  const errors = errorsOf(error)
  if (!errors || Array.isArray(errors)) return {}
  return Object.fromEntries(Object.entries(errors).map(([key, messages]) => [key, [messages].flat()]))
}

/**
 * A form for a record. When the record is loaded again while somebody edits it, the form takes over what they have not
 * touched and keeps what they have typed, also within lists. Nothing can be saved before the record is loaded. `blank`
 * names the fields, with their values until then.
 */
export function useForm<Values extends object>(
  blank: Values,
  {
    source = () => blank,
    isNew,
    save,
    join = merge,
    renew,
    onFailure = (error) => tellFailure(error),
  }: Options<Values>,
) {
  const keys = Object.keys(blank) as (keyof Values)[]
  const pick = (record: Values) => Object.fromEntries(keys.map((key) => [key, copy(record[key])])) as Values

  const values = reactive(pick(blank)) as Values
  const stored = shallowRef(pick(blank))
  const isChanged = (key: keyof Values) => !isSame(values[key], stored.value[key])
  const changed = computed(() => keys.some(isChanged))
  const loaded = computed(() => source() !== undefined)
  /** The fields that the person has changed, even if they hold the same as before. */
  const touched = new Set<keyof Values>()
  const refused = shallowRef<Record<string, string[]>>({})
  /** The last save got no answer, so the record may already hold what it added: that must not be added again. */
  let isInDoubt = false
  const saving = useAction(
    async () => {
      refused.value = {}
      const renewal = renew !== null && renewEdited(renew)
      if (renewal) await renewal
      const sent = pick(values)
      await save(sent)
      stored.value = sent
      isInDoubt = false
    },
    (error) => {
      isInDoubt ||= mayHaveArrived(error)
      refused.value = refusals(error)
      onFailure(error)
    },
  )

  function reset() {
    stored.value = pick(source() ?? blank)
    Object.assign(values, pick(stored.value))
    refused.value = {}
    touched.clear()
    isInDoubt = false
  }

  watch(
    source,
    (record, former) => {
      if (!record) return reset()
      if (isNew?.() && changed.value && former && former !== blank) return
      const now = pick(record)
      const isKept = (key: keyof Values) => (isInDoubt && isChanged(key)) || (isNew?.() && touched.has(key))
      for (const key of keys) if (!isKept(key)) values[key] = join(stored.value[key], values[key], now[key])
      stored.value = pick(record)
    },
    { immediate: true },
  )

  return {
    values,
    /**
     * Binds a field to its value, with what the service refused about it: `<v-text-field v-bind="form.field('name')">`.
     */
    field: <Key extends keyof Values & string>(key: Key) => ({
      name: key,
      modelValue: values[key],
      errorMessages: refused.value[key],
      // A field can be emptied, even where the record's type doesn't allow null.
      'onUpdate:modelValue'(value: Values[Key] | null | undefined) {
        values[key] = value as Values[Key]
        touched.add(key)
        if (key in refused.value) refused.value = { ...refused.value, [key]: [] }
      },
    }),
    get loaded() {
      return loaded.value
    },
    /** The person has typed something that isn't saved. */
    get changed() {
      return changed.value
    },
    /** The service has refused some fields, and nobody has changed them since. */
    get refused() {
      return Object.values(refused.value).some((messages) => messages.length)
    },
    get saving() {
      return saving.running
    },
    /** Resolves with whether it was saved. What is typed meanwhile stays, and counts as changed. */
    async save() {
      return loaded.value && saving.run()
    },
    /** Back to the loaded record, or to a blank form. */
    reset,
    /** Empties the form for the next record, but keeps what was typed while the last one was being saved. */
    startNext() {
      const typed = Object.fromEntries(keys.filter(isChanged).map((key) => [key, values[key]]))
      reset()
      Object.assign(values, typed)
    },
  }
}
