import dayjs from 'dayjs'
import { watch } from 'vue'
import { dayName } from '@/core/options'
import { counted } from '@/platform/texts'

/** What is booked again every week. */
export interface Repetition {
  repeats: boolean
  /** 0 is Sunday. */
  days: number[]
  weeks: number
}

export const once = (): Repetition => ({ repeats: false, days: [], weeks: 2 })

export const weekdaysFrom = (repeats: boolean, firstDay: string | null) =>
  repeats && firstDay ? [dayjs(firstDay).day()] : []

/** The text for `KeptChoices`: the repetition is kept for the next person, so it stands beside the button. */
export function keptRepetition(values: Repetition) {
  const days = values.days.map(dayName).join(', ')
  return values.repeats
    ? [{ text: `${days}: ${counted(values.weeks, 'weeks')}`, drop: () => (values.repeats = false) }]
    : []
}

/** Proposes the weekday of the first booking, and does so again whenever that day changes. */
export function useRepetition(values: Repetition, firstDay: () => string | null) {
  watch([() => values.repeats, firstDay], ([repeats, day]) => {
    values.days = weekdaysFrom(repeats, day)
    if (!repeats) values.weeks = 2
  })
}
