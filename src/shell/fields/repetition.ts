import dayjs from 'dayjs'
import { watch } from 'vue'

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

/** It repeats on the weekday of the first one, until somebody chooses others. */
export function useRepetition(values: Repetition, firstDay: () => string | null) {
  watch([() => values.repeats, firstDay], ([repeats, day]) => {
    values.days = weekdaysFrom(repeats, day)
    if (!repeats) values.weeks = 2
  })
}
