import { computed, reactive, shallowRef, toRaw, watch } from 'vue'
import { useAction } from './action'
import { isSame } from './utilities'

interface Options<Values> {
  /** The record as the service has it, undefined until it is loaded. A form for something new has none. */
  source?: () => Values | undefined
  save: (values: Values) => Promise<unknown>
  onFailure?: (error: unknown) => void
}

/** Lists and records are copied, so that the form never writes into what was loaded; files and dates are taken over. */
function copy<Value>(value: Value): Value {
  const plain = toRaw(value)
  if (Array.isArray(plain)) return plain.map(copy) as Value
  if (Object.prototype.toString.call(plain) !== '[object Object]') return plain
  return Object.fromEntries(Object.entries(plain as object).map(([key, part]) => [key, copy(part)])) as Value
}

/**
 * What a person edits. Nothing is saved that was not loaded, and a reload takes over only the fields that the person
 * has left alone. `blank` names the fields and what they hold before the record is there.
 */
export function useForm<Values extends object>(
  blank: Values,
  { source = () => blank, save, onFailure }: Options<Values>,
) {
  const keys = Object.keys(blank) as (keyof Values)[]
  const pick = (record: Values) => Object.fromEntries(keys.map((key) => [key, copy(record[key])])) as Values

  const values = reactive(pick(blank)) as Values
  const stored = shallowRef(pick(blank))
  const isChanged = (key: keyof Values) => !isSame(values[key], stored.value[key])
  const changed = computed(() => keys.some(isChanged))
  const loaded = computed(() => source() !== undefined)
  const saving = useAction(save, onFailure)

  function reset() {
    stored.value = pick(source() ?? blank)
    Object.assign(values, pick(stored.value))
  }

  watch(
    source,
    (record) => {
      if (!record) return reset()
      const untouched = keys.filter((key) => !isChanged(key))
      stored.value = pick(record)
      for (const key of untouched) values[key] = copy(stored.value[key])
    },
    { immediate: true },
  )

  return {
    values,
    get loaded() {
      return loaded.value
    },
    /** The person has typed something that isn't saved. */
    get changed() {
      return changed.value
    },
    get saving() {
      return saving.running
    },
    /** Resolves with whether it was saved. What is typed meanwhile stays, and counts as changed. */
    async save() {
      if (!loaded.value) return false
      const sent = pick(values)
      const isSaved = await saving.run(sent)
      if (isSaved) stored.value = sent
      return isSaved
    },
    /** Back to the loaded record, or to a blank form. */
    reset,
  }
}
