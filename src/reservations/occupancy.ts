import { DAY, minutesOf, timeOf } from '@/core/times'
import { byStart, endOf, startOf, type DayTime } from '@/shell/widgets/schedule/times'
import type { SettingTime } from '@/store/event-calendars'

/** How many minutes there are from one time of day to another, also past midnight. */
const between = (from: number, to: number) => (to - from + DAY) % DAY
const lengthOf = (time: DayTime) => between(minutesOf(startOf(time)), minutesOf(endOf(time)))
const isIn = (times: DayTime[], minute: number) =>
  times.some((time) => between(minutesOf(startOf(time)), minute) < lengthOf(time))

/** A slot of a day. */
export interface Slot {
  start: string
  end: string
  /** It is never offered for booking. */
  isOccupied: boolean
  /** It fits into the bookable time. One that is cut short at the end can't be booked. */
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

/**
 * Occupies a slot. If an occupied time begins with it, which may be longer than the slot, that time is freed instead.
 */
export function toggle(occupied: SettingTime[], { start, end }: Slot): SettingTime[] {
  const index = occupied.findLastIndex((time) => startOf(time) === start)
  return index < 0 ? [...occupied, { start, end }] : occupied.toSpliced(index, 1)
}
