import { computed, type Ref } from 'vue'
import { t } from '@/platform/texts'
import { rangeText, readNumber, writeNumber } from './numbers'
import { useTyped } from './typed'

interface Options {
  /** How many decimals are always written, as 2 for money. */
  decimals: number
  min: number
  max: number
  /** Without decimals, as a count. */
  whole: boolean
}

/** A number as people type it. The service's amounts come as texts. */
export function useTypedNumber(model: Ref<number | string | null | undefined>, options: () => Options) {
  const number = computed({
    get: () => (model.value === null || model.value === undefined || model.value === '' ? null : Number(model.value)),
    set: (value) => (model.value = value),
  })
  const isInRange = (value: number) => value >= options().min && value <= options().max
  const { isReadable, ...typed } = useTyped(number, {
    read(text) {
      const value = readNumber(text)
      const isAllowed = value !== undefined && isInRange(value) && (!options().whole || Number.isInteger(value))
      return isAllowed ? value : undefined
    },
    write: (value) => writeNumber(value, options().decimals),
  })

  return {
    number,
    ...typed,
    /** What is wrong with the typed text. */
    fault() {
      if (isReadable()) return undefined
      const { min, max } = options()
      const value = readNumber(typed.text.value)
      if (value === undefined) return t('this_field_must_be_number')
      return isInRange(value) ? t('this_field_must_be_whole_number') : rangeText(min, max)
    },
  }
}
