import { DAY, minutesOf, timeOf } from '@/core/times'
import { byStart, endOf, startOf, type DayTime } from '@/shell/widgets/schedule/times'
import type { SettingTime } from '@/store/event-calendars'

/** So many minutes later on the clock, also past midnight. */
const between = (from: number, to: number) => (to - from + DAY) % DAY
const lengthOf = (time: DayTime) => between(minutesOf(startOf(time)), minutesOf(endOf(time)))
const isIn = (times: DayTime[], minute: number) =>
  times.some((time) => between(minutesOf(startOf(time)), minute) < lengthOf(time))

/** A slot of a day. */
export interface Slot {
  start: string
  end: string
  /** Never offered. */
  isOccupied: boolean
  /** It ends before the time does, so that it can be booked at all. */
  isWhole: boolean
}

export const slotsOf = (times: DayTime[], occupied: SettingTime[], minutes: number): Slot[] =>
  times.toSorted(byStart).flatMap((time) =>
    Array.from({ length: Math.round(lengthOf(time) / minutes) }, (_, index) => {
      const start = minutesOf(startOf(time)) + index * minutes
      return {
        start: timeOf(start % DAY),
        end: timeOf((start + minutes) % DAY),
        isOccupied: isIn(occupied, start),
        isWhole: isIn(times, (start + minutes - 1) % DAY),
      }
    }),
  )

/** Occupies a slot, or frees what begins with it. */
export function toggle(occupied: SettingTime[], { start, end }: Slot): SettingTime[] {
  const index = occupied.findLastIndex((time) => startOf(time) === start)
  return index < 0 ? [...occupied, { start, end }] : occupied.toSpliced(index, 1)
}
